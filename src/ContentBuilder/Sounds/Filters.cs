namespace ContentBuilder.Sounds;

/// <summary>A filter of the second order whose corner may move while it runs.</summary>
struct StateFilter
{
    double first, second, damping, a1, a2, a3;

    public void Set(double corner, double peak)
    {
        var g = Math.Tan(Math.PI * Math.Clamp(corner, 10, Synthesiser.Rate * 0.47) / Synthesiser.Rate);
        damping = 1 / peak;
        a1 = 1 / (1 + g * (g + damping));
        a2 = g * a1;
        a3 = g * a2;
    }

    public (double Low, double Band, double High) Run(double input)
    {
        var rest = input - second;
        var band = a1 * first + a2 * rest;
        var low = second + a2 * first + a3 * rest;
        first = 2 * band - first;
        second = 2 * low - second;
        return (low, damping * band, input - damping * band - low);
    }
}

/// <summary>How strongly the ear takes a sound: highs count more and deep rumbling less, as broadcasters weigh it.</summary>
struct EarFilter
{
    static readonly (double B0, double B1, double B2, double A1, double A2) shelf = Shelf(), pass = Pass();

    double shelf1, shelf2, pass1, pass2;

    public double Run(double input)
    {
        var shelved = Step(shelf, input, ref shelf1, ref shelf2);
        return Step(pass, shelved, ref pass1, ref pass2);
    }

    static double Step(in (double B0, double B1, double B2, double A1, double A2) f, double input, ref double z1, ref double z2)
    {
        var output = f.B0 * input + z1;
        z1 = f.B1 * input - f.A1 * output + z2;
        z2 = f.B2 * input - f.A2 * output;
        return output;
    }

    static (double, double, double, double, double) Shelf()
    {
        const double corner = 1681.974450955533, q = 0.7071752369554196, high = 1.584864701130855, middle = 1.258720930232562;
        var k = Math.Tan(Math.PI * corner / Synthesiser.Rate);
        var a0 = 1 + k / q + k * k;
        return (
            (high + middle * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - middle * k / q + k * k) / a0,
            2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0);
    }

    static (double, double, double, double, double) Pass()
    {
        const double corner = 38.13547087602444, q = 0.5003270373238773;
        var k = Math.Tan(Math.PI * corner / Synthesiser.Rate);
        var a0 = 1 + k / q + k * k;
        return (1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0);
    }
}
