#include "ui/widgets/pictures/GreyGroups.h"

namespace fernhill {

namespace {

// All groups share one material of a kind, so that their pictures are drawn together.
const std::shared_ptr<Material>& Grey()
{
    static const std::shared_ptr<Material> material = Material::Create("Grey");
    return material;
}

const std::shared_ptr<Material>& GreySwitch()
{
    static const std::shared_ptr<Material> material = Material::Create("GreySwitch");
    return material;
}

} // namespace

GreyImageGroup::GreyImageGroup() : m_greyMaterial(Grey()) {}

void GreyImageGroup::SetMaterial(const std::shared_ptr<Material>& material)
{
    for (const Ref<Image>& image : GetNode().GetAllInChildren<Image>(Inactive::Include))
        image->SetMaterial(material);
}

GreySpriteGroup::GreySpriteGroup() : m_greyMaterial(GreySwitch()) {}

void GreySpriteGroup::Show(Color color)
{
    for (const Ref<SpriteRenderer>& sprite : GetNode().GetAllInChildren<SpriteRenderer>(Inactive::Include)) {
        sprite->SetMaterial(m_greyMaterial);
        sprite->SetColor(color);
    }
}

void SpriteColorGroup::SetColor(Color color)
{
    for (const Ref<SpriteRenderer>& sprite : GetNode().GetAllInChildren<SpriteRenderer>(Inactive::Include))
        sprite->SetColor(color);
}

void SpriteMaterialSwitch::Show(const std::shared_ptr<Material>& material)
{
    if (const Ref<SpriteRenderer> sprite = GetNode().Get<SpriteRenderer>())
        sprite->SetMaterial(material);
}

void RawImageColor::OnLateUpdate()
{
    const auto paint = [this](const auto& pictures) {
        for (const auto& picture : pictures) {
            if (picture)
                picture->SetColor(color);
        }
    };
    paint(m_rawImageList);
    paint(m_imageList);
}

} // namespace fernhill
