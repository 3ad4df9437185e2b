using ContentBuilder.Reading;

namespace ContentBuilder.Sounds;

/// <summary>Sounds that belong together: a file, loaded by its name. All of them are made equally loud.</summary>
sealed class Library
{
    internal string Name { get; init; } = "";

    /// <summary>In decibels.</summary>
    public double Loudness { get; set; } = -16;

    /// <summary>The group in which they are made louder or softer together.</summary>
    public string Output { get; set; } = "";
}

/// <summary>What plays the notes of a song, and of sounds that want to be of one world with it.</summary>
sealed class Instrument
{
    internal List<Layer> Layers { get; } = [];
    internal string Text { get; init; } = "";

    /// <summary>How much louder it is than the other instruments of a song.</summary>
    public double Gain { get; set; }

    /// <summary>-1 is left, 1 is right.</summary>
    public double Pan { get; set; }

    /// <summary>How much of it goes into the room.</summary>
    public double Room { get; set; } = 0.25;

    /// <summary>The lowest string: from here chords are built.</summary>
    public string Lowest { get; set; } = "g3";

    /// <summary>A drum knows one note only, its lowest.</summary>
    public bool Drum { get; set; }
}

/// <summary>A layer or an instrument within a sound, and when it is struck.</summary>
sealed class Stroke
{
    internal List<Layer> Layers { get; init; } = [];
    internal double[] Pitches { get; set; } = [];

    public double At { get; set; }

    /// <summary>The time from one of its notes, or repetitions, to the next.</summary>
    public double Every { get; set; } = 0.08;

    /// <summary>By what share each pause is longer than the one before, as of a wheel that comes to rest.</summary>
    public double Slower { get; set; }

    public int Times { get; set; } = 1;

    /// <summary>How much higher, and louder, each repetition is.</summary>
    public double Step { get; set; }
    public double Swell { get; set; }

    /// <summary>For how long instruments hold their notes.</summary>
    public double Length { get; set; } = 0.4;

    public double Gain { get; set; }
}

/// <summary>What all kinds of sounds say on their first line.</summary>
class SoundHead
{
    internal int Number { get; init; }
    internal string Name { get; init; } = "";
    internal Library Library { get; init; } = new();
    internal Place Place { get; init; }

    /// <summary>Everything that it is made of, to tell whether it has changed.</summary>
    internal string Text { get; set; } = "";

    /// <summary>How loud it is in the game, beside the others.</summary>
    public double Volume { get; set; } = 1;

    /// <summary>Whether the sound may start again while it still plays.</summary>
    public bool Replay { get; set; } = true;
}

sealed class ShortSound : SoundHead
{
    internal List<Stroke> Strokes { get; init; } = [];

    /// <summary>How many versions of it are made, each a little different, so that players don't tire of it.</summary>
    public int Takes { get; set; } = 1;

    /// <summary>By how much the takes differ in pitch, in semitones.</summary>
    public double Vary { get; set; } = 0.5;

    /// <summary>The name of a sound that this one repeats, so many semitones higher.</summary>
    public string Like { get; set; } = "";
    public double Up { get; set; }

    /// <summary>The length of the room's tail, and how much of it is heard.</summary>
    public double[] Room { get; set; } = [0.35, 0.1];
}

sealed class Song : SoundHead
{
    internal List<Note> Notes { get; } = [];

    /// <summary>In quarters.</summary>
    internal double Length { get; set; }

    public double Tempo { get; set; } = 100;

    /// <summary>Quarters in a bar.</summary>
    public int Beats { get; set; } = 4;

    /// <summary>By how much of an eighth every second eighth comes late.</summary>
    public double Swing { get; set; }

    public double[] Room { get; set; } = [1.6, 1];

    internal double Seconds => Length * 60 / Tempo;
}

/// <param name="Start">In quarters, as its length.</param>
/// <param name="Late">In seconds: the strings of a chord follow each other.</param>
sealed record Note(Instrument Instrument, double Start, double Length, int Pitch, double Force, double Late);
