using Platform;

namespace Game.UI;

public sealed class TextureBinder : APictureBinder<RawImage, Texture?>
{
    protected override void Show(Texture? value)
    {
        Element.Texture = value;
        ShowPresence(value.Live() != null, Colour.Clear);
    }
}
