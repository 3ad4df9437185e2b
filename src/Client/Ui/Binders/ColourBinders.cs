/*
 * Writes a bound colour or opacity unchanged onto the element it belongs to.
 */
using Platform;

namespace Game.UI;

public sealed class GraphicColorBinder : AElementBinder<Graphic, Colour>
{
    /// <summary>
    /// This replaces the graphic's alpha too, since it is part of the colour.
    /// </summary>
    protected override void Show(Colour value) => Element.Colour = value;
}

public sealed class CanvasGroupAlphaBinder : AElementBinder<CanvasGroup, float>
{
    protected override void Show(float value) => Element.Alpha = value;
}
