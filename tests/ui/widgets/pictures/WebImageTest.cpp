#include "ui/widgets/WidgetTest.h"

#include "engine/device/Device.h"
#include "engine/device/Web.h"
#include "support/TemporaryFolder.h"
#include "ui/widgets/pictures/WebImage.h"

#include <cairo.h>

namespace fernhill {
namespace {

std::string Png(int width)
{
    cairo_surface_t* const picture = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, 2);
    std::string png;
    const auto write = [](void* to, const unsigned char* bytes, unsigned count) {
        static_cast<std::string*>(to)->append(reinterpret_cast<const char*>(bytes), count);
        return CAIRO_STATUS_SUCCESS;
    };
    cairo_surface_write_to_png_stream(picture, write, &png);
    cairo_surface_destroy(picture);
    return png;
}

// The web has "https://w/3.png", a picture 3 pixels wide, and the like; everything else is a mistake.
class WebImageTest : public WidgetTest {
protected:
    WebImageTest()
    {
        setenv("FERNHILL_USER", folder.Path().c_str(), 1);
        Web::SetAnswers([this](const WebRequest& request) -> WebReply {
            ++requests;
            if (request.url == "https://w/text")
                return {.result = WebReply::Result::Success, .body = "no picture"};
            if (request.url.ends_with(".png"))
                return {.result = WebReply::Result::Success, .body = Png(request.url[10] - '0')};
            return {.error = "HTTP 404"};
        });
    }
    ~WebImageTest() override
    {
        Wait();
        frame.Workers().Join(); // no file may be written while the folder is removed
        Web::SetAnswers(nullptr);
        unsetenv("FERNHILL_USER");
    }

    WebImage& Load(const std::string& url, Image& into)
    {
        return WebImage::get()
            .load(url)
            .into(into)
            .setFadeTime(0)
            .withErrorAction([this](const std::string& error) { events.push_back(error); })
            .withEndAction([this] { events.push_back("end"); });
    }
    void Wait() { Run(2); }
    // A worker thread writes the file, which takes real time.
    static void WaitUntilCached(const std::string& url)
    {
        const std::filesystem::path file = WebImage::filePath() / ToUpper(Device::Md5(url));
        for (int i = 0; i < 30'000 && !std::filesystem::exists(file); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    static int Width(const Image& image) { return image.GetSprite() ? image.GetSprite()->texture->Width() : 0; }

    tests::TemporaryFolder folder;
    Image& face = world.AddRoot("Face").Add<Image>();
    Image& other = world.AddRoot("Other").Add<Image>();
    std::vector<std::string> events;
    int requests = 0;
};

TEST_F(WebImageTest, OneDownloadServesAllAndTheNextTime)
{
    Load("https://w/3.png", face).start();
    Load("https://w/3.png", other).start();
    EXPECT_TRUE(events.empty());
    Wait();
    EXPECT_EQ(Width(face), 3);
    EXPECT_EQ(Width(other), 3);
    EXPECT_EQ(events, (std::vector<std::string>{"end", "end"}));
    EXPECT_FALSE(world.Find("WebRender")) << "they went by themselves";

    WaitUntilCached("https://w/3.png");
    other.SetSprite(Sprite());
    Load("https://w/3.png", other).setCached(false).start();
    EXPECT_EQ(Width(other), 3) << "it is still here";
    EXPECT_EQ(requests, 1);
    Load("https://w/3.png", other).start();
    Wait();
    EXPECT_EQ(requests, 2) << "it was not to be kept";
    WaitUntilCached("https://w/3.png");
}

TEST_F(WebImageTest, EveryLoaderHearsOfEveryFailure)
{
    const struct {
        const char* url;
        std::string error;
    } cases[] = {
        {"", "Url has not been set. Use 'load' funtion to set image url."},
        {"abc", "Url is not correct."},
        {"file:///etc/passwd", "Url is not correct."},
        {"https://w/gone", "Error while downloading the image : HTTP 404"},
        {"https://w/text", "Loading image file has been failed."},
    };
    for (const auto& c : cases) {
        for (int again = 0; again < 2; ++again) { // what can't be shown isn't kept either
            events.clear();
            Load(c.url, face).start();
            Load(c.url, other).start();
            Wait();
            ASSERT_EQ(events.size(), 4u) << c.url;
            EXPECT_EQ(std::count(events.begin(), events.end(), "end"), 2);
            EXPECT_EQ(events[0].substr(0, c.error.size()), c.error);
        }
    }
    EXPECT_EQ(requests, 4);
    EXPECT_EQ(Width(face), 0);
}

TEST_F(WebImageTest, TheLastWishForATargetCounts)
{
    face.SetAlpha(0.8f);
    Load("https://w/3.png", face).setFadeTime(1).start();
    Run(0.5);
    EXPECT_LT(face.Alpha(), 0.7f);
    Load("https://w/4.png", face).start();
    Load("https://w/5.png", face).setFadeTime(1).start();
    EXPECT_EQ(events, std::vector<std::string>{"end"});
    Run(2);
    EXPECT_EQ(Width(face), 5);
    EXPECT_FLOAT_EQ(face.Alpha(), 0.8f);
    EXPECT_EQ(events.size(), 3u);

    face.SetSprite(Sprite());
    Load("https://w/6.png", face).start();
    Load("nonsense", face).start();
    Run(1);
    EXPECT_EQ(Width(face), 0) << "nobody's face rather than the last one's";
}

} // namespace
} // namespace fernhill
