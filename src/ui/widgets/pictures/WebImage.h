#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/scene/Tween.h"
#include "framework/Engine.h"

#include <filesystem>

namespace fernhill {

// Shows a picture from the web and caches it on disk:
//
//     WebImage::get().load(url).into(m_face).setLoadingPlaceholder(m_nobody).start();
//
// The loader destroys itself when it is done. Of two requests for one target, the later one wins.
class WebImage final : public Component {
public:
    static WebImage& get();
    static std::filesystem::path filePath(); // where pictures are kept, named by the MD5 of their address

    WebImage& load(std::string url); // http or https
    WebImage& into(Ref<Image> image);
    WebImage& into(Ref<SpriteRenderer> renderer);

    void start();

    // --- Nobody uses these yet: for pictures from the web, as portraits of other players.
    WebImage& setFadeTime(float fadeTime); // seconds; 0 = it is there at once
    WebImage& setCached(bool cached);      // false: nothing is kept afterwards
    WebImage& setLoadingPlaceholder(std::shared_ptr<Texture> texture);
    WebImage& setErrorPlaceholder(std::shared_ptr<Texture> texture);
    WebImage& setEnableLog(bool enableLog);
    WebImage& withStartAction(Callback<> action);
    WebImage& withDownloadedAction(Callback<> action);
    WebImage& withDownloadProgressChangedAction(Callback<int> action); // percent
    WebImage& withLoadedAction(Callback<> action); // something is shown: the picture, or the one for errors
    WebImage& withErrorAction(Callback<const std::string&> action);
    WebImage& withEndAction(Callback<> action); // runs last, on success and on failure

private:
    COMPONENT(WebImage, Component)
    void OnDestroy() override;

    static Task<> Download(std::string url, std::string hash);
    static std::shared_ptr<Texture> Kept(const std::string& hash);
    void GiveWay();
    void OnProgress(int percent);
    void OnDownloaded(const std::shared_ptr<Texture>& texture);
    void Put(const std::shared_ptr<Texture>& texture);
    void Appear(const std::shared_ptr<Texture>& texture);
    void Error(const std::string& message);
    void Finish();
    template <class T>
    WebImage& Set(T& field, T value, std::string_view line);
    void Note(std::string_view line) const;

    std::string m_url, m_uniqueHash;
    Ref<Image> m_image; // one of these two is the target
    Ref<SpriteRenderer> m_renderer;
    std::shared_ptr<Texture> m_loadingPlaceholder, m_errorPlaceholder;
    float m_fadeTime = 1;
    bool m_cached = true, m_enableLog = false;
    Callback<> m_onStartAction, m_onDownloadedAction, m_onLoadedAction, m_onEndAction;
    Callback<int> m_onDownloadProgressChange;
    Callback<const std::string&> m_onErrorAction;
    Tween m_fade;
};

} // namespace fernhill
