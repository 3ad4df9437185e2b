namespace ContentBuilder.Sounds;

/// <summary>What sounds. All but the first two are struck or plucked and ring by themselves.</summary>
enum Matter { Tone, Noise, String, Wood, Tine, Glass, Bell, Metal, Stone, Skin }

enum Wave { Sine, Warm, Triangle, Reed, Square, Saw }

/// <summary>
/// One voice of a sound or of an instrument. Authors write its members by name: times in seconds, corners of filters in Hz,
/// gains in decibels, pitches in semitones. All layers are equally loud until <see cref="Gain"/> says otherwise.
/// </summary>
sealed class Layer
{
    internal Matter Matter { get; init; }

    public Wave Wave { get; set; }
    public double Gain { get; set; }

    /// <summary>The time until it is at its loudest. What is struck needs only so much that it doesn't begin with a click.</summary>
    public double Attack { get; set; } = 0.002;

    /// <summary>How long a tone or noise stays at its loudest.</summary>
    public double Hold { get; set; }

    /// <summary>The time until nothing is left of it.</summary>
    public double Decay { get; set; } = 0.4;

    /// <summary>When given, the note ends with its written length and dies in this time; without, it rings on.</summary>
    public double Release { get; set; }

    /// <summary>From 0, dull, to 1.</summary>
    public double Bright { get; set; } = 0.5;

    /// <summary>Above the written pitch.</summary>
    public double Up { get; set; }

    /// <summary>How far beside its pitch it begins, and in how many seconds it reaches it; without the second number, in all its time.</summary>
    public double[] From { get; set; } = [];

    /// <summary>How far the pitch swings, and how often a second.</summary>
    public double[] Vibrato { get; set; } = [];

    /// <summary>How much of the loudness swings, and how often a second.</summary>
    public double[] Tremolo { get; set; } = [];

    /// <summary>Two copies of a tone, so many semitones apart.</summary>
    public double Wide { get; set; }

    /// <summary>A noise of single grains: so many a second.</summary>
    public double Grain { get; set; }

    /// <summary>Corner of a filter, and where it moves to.</summary>
    public double[] Low { get; set; } = [];
    public double[] High { get; set; } = [];
    public double[] Band { get; set; } = [];

    /// <summary>How narrow the band is, or how much a corner sticks out.</summary>
    public double Peak { get; set; } = 0.7;

    /// <summary>Warmth by saturation.</summary>
    public double Drive { get; set; }

    public double Length => Attack + Hold + Decay;
}
