namespace ContentBuilder.Sounds;

/// <summary>
/// Plays the notes of a song into its two channels. Notes that still ring at the end are heard at the beginning,
/// so that the song can be repeated without a seam.
/// </summary>
static class SongMaker
{
    /// <summary>Like a human player, it strikes each note a little late, in seconds, and with a little more or less force.</summary>
    const double Late = 0.005, Uneven = 0.1;

    /// <summary>How many times each note is made; the results are taken in turn.</summary>
    const int Variants = 2;

    public static float[][] Make(Song song)
    {
        var length = (int)Math.Round(song.Seconds * Synthesiser.Rate);
        float[] left = new float[length], right = new float[length], send = new float[length];
        var random = new Random(song.Number);
        var made = new Dictionary<(Instrument, int, int, int, int), float[]>();
        var turn = 0;
        foreach (var note in song.Notes)
        {
            var instrument = note.Instrument;
            var held = note.Length * 60 / song.Tempo;
            var rings = instrument.Layers.TrueForAll(layer => layer.Release == 0);
            var key = (instrument, note.Pitch, rings ? 0 : (int)(held * 1000), (int)(note.Force * 100), turn++ % Variants);
            if (!made.TryGetValue(key, out var samples))
                made[key] = samples = Play(note, held, new Random(note.Pitch * Variants + key.Item5));

            var loudness = Synthesiser.Decibels(instrument.Gain) * (1 + (random.NextDouble() - 0.5) * Uneven);
            var angle = (instrument.Pan + 1) * Math.PI / 4;
            var toLeft = (float)(Math.Cos(angle) * loudness);
            var toRight = (float)(Math.Sin(angle) * loudness);
            var toRoom = (float)(instrument.Room * loudness);
            var at = (int)((note.Start * 60 / song.Tempo + note.Late + random.NextDouble() * Late) * Synthesiser.Rate) % length;
            foreach (var sample in samples)
            {
                left[at] += sample * toLeft;
                right[at] += sample * toRight;
                send[at] += sample * toRoom;
                if (++at == length)
                    at = 0;
            }
        }
        AddRoom(song, left, right, send);
        return [left, right];
    }

    static float[] Play(Note note, double held, Random random)
    {
        var layers = note.Instrument.Layers.Select(layer => Synthesiser.Play(layer, Harmony.Hertz(note.Pitch), held, note.Force, random)).ToList();
        var samples = new float[layers.Max(layer => layer.Length)];
        foreach (var layer in layers)
            for (var i = 0; i < layer.Length; i++)
                samples[i] += layer[i];
        return samples;
    }

    /// <summary>The room has heard the end of the song when it begins.</summary>
    static void AddRoom(Song song, float[] left, float[] right, float[] send)
    {
        var length = send.Length;
        var room = new Room(song.Room[0]);
        for (var i = length - Math.Min(length, (int)(song.Room[0] * 1.3 * Synthesiser.Rate)); i < length; i++)
            room.Run(send[i]);

        float[] tailLeft = new float[length], tailRight = new float[length];
        for (var i = 0; i < length; i++)
            (tailLeft[i], tailRight[i]) = room.Run(send[i]);
        var scale = (float)(song.Room[1] * Loudness.Lasting(send) / Math.Max(1e-9, Loudness.Lasting(tailLeft, tailRight)));
        for (var i = 0; i < length; i++)
        {
            left[i] += tailLeft[i] * scale;
            right[i] += tailRight[i] * scale;
        }
    }
}
