namespace Utils.Tweens;

/// <summary>Offered to authors: the common ways to speed up and slow down. The "InOut" ones do both, each in half of the time.</summary>
public static class TweenTransitions
{
    public static float Linear(float k) => k;

    public static class Quadratic
    {
        public static float In(float k) => k * k;
        public static float Out(float k) => k * (2 - k);
        public static float InOut(float k) => (k *= 2) < 1 ? 0.5f * k * k : -0.5f * ((k - 1) * (k - 3) - 1);
    }

    public static class Cubic
    {
        public static float In(float k) => k * k * k;
        public static float Out(float k) => In(k - 1) + 1;
        public static float InOut(float k) => (k *= 2) < 1 ? 0.5f * In(k) : 0.5f * (In(k - 2) + 2);
    }

    public static class Quartic
    {
        public static float In(float k) => k * k * k * k;
        public static float Out(float k) => 1 - In(k - 1);
        public static float InOut(float k) => (k *= 2) < 1 ? 0.5f * In(k) : -0.5f * (In(k - 2) - 2);
    }

    public static class Quintic
    {
        public static float In(float k) => k * k * k * k * k;
        public static float Out(float k) => In(k - 1) + 1;
        public static float InOut(float k) => (k *= 2) < 1 ? 0.5f * In(k) : 0.5f * (In(k - 2) + 2);
    }

    public static class Sinusoidal
    {
        public static float In(float k) => 1 - MathF.Cos(k * MathF.PI / 2);
        public static float Out(float k) => MathF.Sin(k * MathF.PI / 2);
        public static float InOut(float k) => 0.5f * (1 - MathF.Cos(MathF.PI * k));
    }

    public static class Exponential
    {
        public static float In(float k) => k == 0 ? 0 : MathF.Pow(1024, k - 1);
        public static float Out(float k) => k == 1 ? 1 : 1 - MathF.Pow(2, -10 * k);

        public static float InOut(float k) =>
            k is 0 or 1 ? k
            : (k *= 2) < 1 ? 0.5f * MathF.Pow(1024, k - 1)
            : 0.5f * (2 - MathF.Pow(2, -10 * (k - 1)));
    }

    public static class Circular
    {
        public static float In(float k) => 1 - MathF.Sqrt(1 - k * k);
        public static float Out(float k) => MathF.Sqrt(1 - (k - 1) * (k - 1));
        public static float InOut(float k) => (k *= 2) < 1 ? -0.5f * (MathF.Sqrt(1 - k * k) - 1) : 0.5f * (MathF.Sqrt(1 - (k - 2) * (k - 2)) + 1);
    }

    public static class Elastic
    {
        public static float In(float k) => k is 0 or 1 ? k : -(MathF.Pow(2, 10 * (k - 1)) * Wave(k - 1));
        public static float Out(float k) => k is 0 or 1 ? k : MathF.Pow(2, -10 * k) * Wave(k) + 1;

        /// <summary>Does not quite reach 0 and 1 at its ends.</summary>
        public static float InOut(float k)
        {
            var a = k * 2 - 1;
            return a < 0 ? -0.5f * MathF.Pow(2, 10 * a) * Wave(a) : 0.5f * MathF.Pow(2, -10 * a) * Wave(a) + 1;
        }

        static float Wave(float k) => MathF.Sin((k - 0.1f) * (2 * MathF.PI) / 0.4f);
    }

    /// <summary>Swings a little past the ends.</summary>
    public static class Back
    {
        public static float s = 1.70158f, s2 = 2.5949095f;

        public static float In(float k) => k * k * ((s + 1) * k - s);
        public static float Out(float k) => (k - 1) * (k - 1) * ((s + 1) * (k - 1) + s) + 1;

        public static float InOut(float k) =>
            (k *= 2) < 1 ? 0.5f * (k * k * ((s2 + 1) * k - s2)) : 0.5f * ((k - 2) * (k - 2) * ((s2 + 1) * (k - 2) + s2) + 2);
    }

    public static class Bounce
    {
        const float m = 7.5625f;

        public static float In(float k) => 1 - Out(1 - k);

        public static float Out(float k) =>
            k < 0.36363637f ? m * k * k
            : k < 0.72727275f ? m * (k - 0.54545456f) * (k - 0.54545456f) + 0.75f
            : k < 0.90909094f ? m * (k - 0.8181818f) * (k - 0.8181818f) + 0.9375f
            : m * (k - 0.95454544f) * (k - 0.95454544f) + 0.984375f;

        public static float InOut(float k) => k < 0.5f ? 0.5f * In(k * 2) : 0.5f * Out(k * 2 - 1) + 0.5f;
    }
}
