#include "ui/widgets/pictures/CGVideoLoader.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/values/Text.h"
#include "engine/scene/Tween.h"
#include "framework/data/LocalizationManager.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "ui/widgets/pictures/StartPicture.h"

namespace fernhill {

namespace {
constexpr float CrossFade = 1.5f;       // seconds
constexpr float LastFade = 0.8f;        // into the loading screen, which shows the last picture
constexpr float Nearest = 1.08f;        // units of the canvas for one of the picture
constexpr char OwedKey[] = "IntroOwed"; // in the save from the first launch until the film has ended

// With what lies around it, where the layout has room for that: its part "Left" shows "Name_Left".
void SetPicture(Node& view, const std::string& picture)
{
    view.Get<Image>()->SetSprite(picture);
    for (const Node* const part : view.Children())
        part->Get<Image>()->SetSprite(picture + "_" + part->Name());
}

} // namespace

Task<> CGVideoLoader::PlayOnce(Ref<Sound> sound)
{
    if (!DB::HasKey(OwedKey))
        co_return;
    if (const Ref<Node> layout = GameBundleManager::GetPrefab("Intro")) {
        const Ref<CGVideoLoader> film = layout->Copy().Get<CGVideoLoader>();
        film->Play(sound);
        co_await Until([film] { return !film || film->IsOver(); });
        if (film)
            film->FadeAway();
    }
    DB::DeleteKey(OwedKey);
    DB::Save(); // the game may be closed while it loads
}

void CGVideoLoader::Play(Ref<Sound> sound)
{
    const auto part = [this](std::string_view name) { return GetNode().FindDeep(name); };
    m_picture = part("VideoPlayer");
    m_pictureBefore = part("PictureBefore");
    m_textTime = part("TextTime")->Get<Label>();
    m_skip = part("SkipBtn")->Get<CanvasGroup>();
    SetActive(part("Logo"), false);
    AddListener(part("SkipBtn")->Get<Button>(), {this, &CGVideoLoader::End});
    m_skip->SetAlpha(0); // yet it can be pressed
    m_textTime->SetAlpha(0);

    m_videoPlayer = std::make_unique<Video>(GetWorld().GetFrame(), sound);
    m_videoPlayer->OnPrepared.Add({this, &CGVideoLoader::OnPrepared});
    m_videoPlayer->OnEnd.Add({this, &CGVideoLoader::End});
    m_videoPlayer->OnError.Add({this, &CGVideoLoader::OnError});
    const Asset<TextAsset> film = GameBundleManager::GetTextAsset(m_film);
    m_videoPlayer->Prepare(film ? film->text : "");
}

void CGVideoLoader::OnPrepared()
{
    m_videoPlayer->Play();
    Tween::Fade(m_skip->GetNode(), 1, m_alphaDuration).SetDelay(m_showSkipTime).SetEase(Ease::Linear);
    Tween::Fade(m_textTime->GetNode(), 1, m_alphaDuration).SetDelay(m_showSkipTime).SetEase(Ease::Linear);
}

void CGVideoLoader::OnError(const std::string& message)
{
    GameDebug::LogError("CGVideoLoader", "CG动画播放失败：" + message);
    End();
}

void CGVideoLoader::End()
{
    m_videoPlayer->Stop();
    m_isOver = true;
}

// Into the loading screen below, and to where that shows the picture: the film may have been skipped.
void CGVideoLoader::FadeAway()
{
    for (const char* const part : {"Black", "PictureBefore", "SkipBtn", "TextTime"})
        SetActive(GetNode().FindDeep(part), false);
    Tween::KillAll(*m_picture);
    Tween::Scale(*m_picture, Vec3::All(1), LastFade);
    Tween::Fade(*m_picture, 0, LastFade).OnComplete({GetNode(), [this] { GetNode().Destroy(); }});
}

void CGVideoLoader::OnUpdate()
{
    if (!m_videoPlayer || !m_videoPlayer->IsPlaying())
        return;
    m_textTime->SetText(Format(LocalizationManager::GetLocalizationStr("Intro_StartIn"),
                               int(m_videoPlayer->Length() - m_videoPlayer->Time())));
    ShowPicture();
}

// Each picture fades in over the last one. The eye comes nearer, then goes back again, so that both lie exactly on
// each other meanwhile, and the last one ends as the loading screen shows it.
void CGVideoLoader::ShowPicture()
{
    if (const std::string& picture = m_videoPlayer->Picture(); picture != m_shown)
        ChangePicture(picture);
    const float nearest = std::max(Nearest / m_picture->Parent()->Scale().x, 1.f);
    const float progress = Evaluate(Ease::InOutSine, m_videoPlayer->PictureProgress());
    const float scale = std::pow(nearest, m_comesNearer ? progress : 1 - progress);
    m_picture->SetScale(scale);
    m_pictureBefore->SetScale(scale);
}

void CGVideoLoader::ChangePicture(const std::string& picture)
{
    m_comesNearer = !m_comesNearer;
    SetPicture(*m_pictureBefore, m_shown);
    SetPicture(*m_picture, picture);
    KeepSailsTurning(m_picture);
    m_shown = picture;
    m_picture->Get<CanvasGroup>()->SetAlpha(0);
    Tween::Fade(*m_picture, 1, CrossFade);
}

} // namespace fernhill
