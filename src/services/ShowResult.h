#pragma once

namespace fernhill {

// Whether an advert can be shown at an advert point, or why not.
enum class ShowResult { Success, LevelErr, CDErr, CountErr, SpaceErr, AdsNotFill, LogicPointNotFound };

} // namespace fernhill
