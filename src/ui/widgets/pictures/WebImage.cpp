#include "ui/widgets/pictures/WebImage.h"

#include "engine/base/values/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"

#include <map>

namespace fernhill {

namespace {

constexpr char Tag[] = "WebRender";
constexpr size_t LargestPicture = 32u << 20; // bytes

std::vector<Ref<WebImage>> s_working;
std::map<std::string, std::vector<Ref<WebImage>>> underProcessWebRenderes; // who waits for a download, by hash

// A download's place in that list; it is free again when the download ends in whatever way.
class OpenDownload {
public:
    explicit OpenDownload(std::string hash) : m_hash(std::move(hash)) {}
    OpenDownload(const OpenDownload&) = delete;
    ~OpenDownload() { Close(); }

    std::vector<Ref<WebImage>> Waiting() const { return underProcessWebRenderes.at(m_hash); }
    std::vector<Ref<WebImage>> Close()
    {
        auto closed = underProcessWebRenderes.extract(std::exchange(m_hash, {}));
        return closed ? std::move(closed.mapped()) : std::vector<Ref<WebImage>>();
    }

private:
    std::string m_hash;
};

// What is wrong with an address; empty when nothing is.
std::string FaultOf(std::string_view url)
{
    const size_t host = url.find("://") + 3;
    if (!url.starts_with("http://") && !url.starts_with("https://"))
        return " It begins with neither http:// nor https://.";
    if (host >= url.size() || url[host] == '/')
        return " It names no server.";
    const bool isClean = std::all_of(url.begin(), url.end(), [](unsigned char c) { return c > ' ' && c != 127; });
    return isClean ? "" : " It has blanks in it.";
}

Sprite WholeOf(const std::shared_ptr<Texture>& texture)
{
    const Vec2 size{float(texture->Width()), float(texture->Height())};
    return std::make_shared<const SpriteData>(
        SpriteData{.texture = texture, .area = {0, 0, size.x, size.y}, .size = size});
}

} // namespace

WebImage& WebImage::get()
{
    return World::Current().AddRoot("WebRender").Add<WebImage>();
}

std::filesystem::path WebImage::filePath()
{
    return Files::CacheFolder() / "WebRender";
}

// ---- What is wanted

void WebImage::Note(std::string_view line) const
{
    if (m_enableLog)
        Log::Info(Tag, line);
}

template <class T>
WebImage& WebImage::Set(T& field, T value, std::string_view line)
{
    field = std::move(value);
    Note(line);
    return *this;
}

WebImage& WebImage::load(std::string url)
{
    const std::string line = "Url set : " + url;
    return Set(m_url, std::string(Trim(url)), line);
}

WebImage& WebImage::into(Ref<Image> image)
{
    m_renderer = nullptr;
    return Set(m_image, image, "Target as UIImage set : " + image->GetNode().Name());
}

WebImage& WebImage::into(Ref<SpriteRenderer> renderer)
{
    m_image = nullptr;
    return Set(m_renderer, renderer, "Target as Renderer set : " + renderer->GetNode().Name());
}

WebImage& WebImage::setFadeTime(float fadeTime)
{
    return Set(m_fadeTime, fadeTime, "Fading time set : " + ToText(fadeTime));
}
WebImage& WebImage::setCached(bool cached)
{
    return Set(m_cached, cached, "Cache enabled : " + ToText(cached));
}
WebImage& WebImage::setEnableLog(bool enableLog)
{
    return Set(m_enableLog, enableLog, "Logging enabled : " + ToText(enableLog));
}

WebImage& WebImage::setLoadingPlaceholder(std::shared_ptr<Texture> texture)
{
    return Set(m_loadingPlaceholder, std::move(texture), "Loading placeholder has been set.");
}
WebImage& WebImage::setErrorPlaceholder(std::shared_ptr<Texture> texture)
{
    return Set(m_errorPlaceholder, std::move(texture), "Error placeholder has been set.");
}

WebImage& WebImage::withStartAction(Callback<> action)
{
    return Set(m_onStartAction, std::move(action), "On start action set.");
}
WebImage& WebImage::withDownloadedAction(Callback<> action)
{
    return Set(m_onDownloadedAction, std::move(action), "On downloaded action set.");
}
WebImage& WebImage::withDownloadProgressChangedAction(Callback<int> action)
{
    return Set(m_onDownloadProgressChange, std::move(action), "On download progress changed action set.");
}
WebImage& WebImage::withLoadedAction(Callback<> action)
{
    return Set(m_onLoadedAction, std::move(action), "On loaded action set.");
}
WebImage& WebImage::withErrorAction(Callback<const std::string&> action)
{
    return Set(m_onErrorAction, std::move(action), "On error action set.");
}
WebImage& WebImage::withEndAction(Callback<> action)
{
    return Set(m_onEndAction, std::move(action), "On end action set.");
}

// ---- Getting it

void WebImage::start()
{
    for (const Ref<WebImage>& other : std::vector(s_working)) {
        if (other && other.Get() != this && other->m_image == m_image && other->m_renderer == m_renderer)
            other->GiveWay();
    }
    s_working.push_back(*this);

    if (m_url.empty())
        return Error("Url has not been set. Use 'load' funtion to set image url.");
    if (const std::string fault = FaultOf(m_url); !fault.empty())
        return Error("Url is not correct." + fault);
    if (!m_image && !m_renderer)
        return Error("Target has not been set. Use 'into' function to set target component.");

    Note("Start Working.");
    if (m_loadingPlaceholder)
        Put(m_loadingPlaceholder);
    m_onStartAction();

    m_uniqueHash = ToUpper(Device::Md5(m_url));
    if (const auto found = underProcessWebRenderes.find(m_uniqueHash); found != underProcessWebRenderes.end())
        return found->second.push_back(*this);
    if (const std::shared_ptr<Texture> texture = Kept(m_uniqueHash))
        return OnDownloaded(texture);
    underProcessWebRenderes[m_uniqueHash] = {*this};
    Note("Download started.");
    Download(m_url, m_uniqueHash).Forget(Tag);
}

// None when there is no such picture, or when its file is damaged.
std::shared_ptr<Texture> WebImage::Kept(const std::string& hash)
{
    std::shared_ptr<Texture> texture;
    Guarded(Tag, [&] {
        if (const std::optional<std::string> bytes = Files::Read(filePath() / hash))
            texture = Texture::Decode(std::as_bytes(std::span(*bytes)));
    });
    return texture;
}

// Shared by all components that show this picture, so it doesn't belong to the first of them.
Task<> WebImage::Download(std::string url, std::string hash)
{
    const auto open = std::make_shared<OpenDownload>(hash);
    const Callback<float> tell([open](float progress) {
        for (const Ref<WebImage>& one : open->Waiting()) {
            if (one)
                one->OnProgress(int(progress * 100));
        }
    });
    WebReply reply = co_await Web::Send({.url = url, .bodyLimit = LargestPicture, .onProgress = tell});
    const std::shared_ptr<Texture> texture =
        reply.Ok() ? Texture::Decode(std::as_bytes(std::span(reply.body))) : nullptr;
    const std::string error =
        reply.Ok() ? "Loading image file has been failed." : "Error while downloading the image : " + reply.error;

    const std::vector<Ref<WebImage>> waiting = open->Close();
    const bool isKept =
        std::any_of(waiting.begin(), waiting.end(), [](const Ref<WebImage>& one) { return one && one->m_cached; });
    for (const Ref<WebImage>& one : waiting) {
        if (one)
            Guarded(Tag, [&] { texture ? one->OnDownloaded(texture) : one->Error(error); });
    }
    if (texture && isKept)
        co_await OnWorker(
            [file = filePath() / hash, bytes = std::move(reply.body)] { Files::WriteSafely(file, bytes); });
}

void WebImage::OnProgress(int percent)
{
    m_onDownloadProgressChange(percent);
    Note("Downloading progress : " + ToText(percent) + "%");
}

void WebImage::OnDownloaded(const std::shared_ptr<Texture>& texture)
{
    m_onDownloadedAction();
    OnProgress(100);
    Appear(texture);
}

// ---- Showing it

void WebImage::Put(const std::shared_ptr<Texture>& texture)
{
    if (m_image)
        m_image->SetSprite(WholeOf(texture));
    else if (m_renderer)
        m_renderer->SetSprite(WholeOf(texture));
}

void WebImage::Appear(const std::shared_ptr<Texture>& texture)
{
    if (!m_image && !m_renderer)
        return Finish();
    Note("Start loading image.");
    Put(texture);
    const Color color = m_image ? m_image->GetColor() : m_renderer->GetColor();
    const auto fade = [image = m_image, renderer = m_renderer, color](float alpha) {
        if (image)
            image->SetColor(color.WithAlpha(alpha));
        else if (renderer)
            renderer->SetColor(color.WithAlpha(alpha));
    };
    Completion done(*this, [this] {
        m_onLoadedAction();
        Note("Image has been loaded.");
        Finish();
    });
    if (m_fadeTime <= 0)
        return done();
    fade(0);
    const Owner target = m_image ? Owner(m_image) : Owner(m_renderer);
    m_fade = Tween::Value(target, std::function<float()>([] { return 0.0f; }), std::function<void(float)>(fade),
                          color.a, m_fadeTime);
    m_fade.SetEase(Ease::Linear).OnComplete(std::move(done));
}

// Another picture is wanted for the same target.
void WebImage::GiveWay()
{
    if (m_fade.IsRunning())
        return m_fade.Kill(true);
    m_image = nullptr;
    m_renderer = nullptr;
}

void WebImage::Error(const std::string& message)
{
    if (m_enableLog)
        Log::Error(Tag, "Error : " + message);
    m_onErrorAction(message);
    if (m_errorPlaceholder)
        Appear(m_errorPlaceholder);
    else
        Finish();
}

void WebImage::Finish()
{
    Note("Operation has been finished.");
    std::erase(s_working, Ref<WebImage>(*this));
    if (!m_cached && !m_uniqueHash.empty())
        Guarded(Tag, [this] { Files::Disk().Remove(filePath() / m_uniqueHash); });
    m_onEndAction();
    Tween::Wait(*this, 0.5f).OnComplete({*this, [this] { GetNode().Destroy(); }});
}

void WebImage::OnDestroy()
{
    std::erase(s_working, Ref<WebImage>(*this));
}

} // namespace fernhill
