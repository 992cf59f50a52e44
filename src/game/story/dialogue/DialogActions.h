#pragma once

namespace fernhill {

void RegisterDialogActions(); // FsmDialogList, FsmDialog, FsmDialogClose and the speech bubble's RoleDialog

} // namespace fernhill
