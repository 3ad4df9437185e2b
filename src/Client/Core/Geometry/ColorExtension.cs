using Platform;

namespace Game.Utils.ExtensionMethods
{
    public static class ColorExtension
    {
        public static Colour WithAlpha(this Colour colour, float a) => colour with { A = a };
    }
}

namespace Extensions
{
    public static class ColorExtension
    {
        public static Colour R(this Colour colour, float value) => colour with { R = value };
        public static Colour G(this Colour colour, float value) => colour with { G = value };
        public static Colour B(this Colour colour, float value) => colour with { B = value };
        public static Colour A(this Colour colour, float value) => colour with { A = value };
    }
}
