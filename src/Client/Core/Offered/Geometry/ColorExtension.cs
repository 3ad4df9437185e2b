using Platform;

namespace Game.Utils.ExtensionMethods
{
    /// <summary>Offered to authors: a colour with another opacity.</summary>
    public static class ColorExtension
    {
        public static Colour WithAlpha(this Colour colour, float a) => colour with { A = a };
    }
}

namespace Extensions
{
    /// <summary>Offered to authors: a colour with another value of one channel.</summary>
    public static class ColorExtension
    {
        public static Colour R(this Colour colour, float value) => colour with { R = value };
        public static Colour G(this Colour colour, float value) => colour with { G = value };
        public static Colour B(this Colour colour, float value) => colour with { B = value };
        public static Colour A(this Colour colour, float value) => colour with { A = value };
    }
}
