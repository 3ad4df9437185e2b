namespace ContentBuilder.Sounds;

/// <summary>Makes a short sound: its strokes, the room around them, and the same loudness for all.</summary>
static class ShortSoundMaker
{
    /// <summary>What is softer than its loudest sample by this factor is no longer heard.</summary>
    const double Gone = 0.002;

    const double LastFade = 0.02;

    public static float[] Make(ShortSound sound, int take)
    {
        var random = new Random(sound.Number * 64 + take);
        var off = sound.Up + ((2 * take + 1.0) / sound.Takes - 1) * sound.Vary;
        var notes = sound.Strokes.SelectMany(stroke => Play(stroke, off, random)).ToList();
        var tail = sound.Room is [> 0, > 0] ? sound.Room[0] : 0;
        var mix = new float[notes.Max(note => note.Start + note.Samples.Length) + (int)(tail * Synthesiser.Rate)];
        foreach (var (start, samples) in notes)
            for (var i = 0; i < samples.Length; i++)
                mix[start + i] += samples[i];
        if (tail > 0)
            AddRoom(mix, tail, sound.Room[1]);
        return Trim(mix);
    }

    static IEnumerable<(int Start, float[] Samples)> Play(Stroke stroke, double off, Random random)
    {
        var count = stroke.Pitches.Length * stroke.Times;
        var (at, pause) = (stroke.At, stroke.Every);
        for (var i = 0; i < count; i++, at += pause, pause *= 1 + stroke.Slower)
        {
            var pitch = stroke.Pitches[i % stroke.Pitches.Length] * Synthesiser.Semitones(off + stroke.Step * (i / stroke.Pitches.Length));
            var force = Synthesiser.Decibels(stroke.Swell * i);
            foreach (var layer in stroke.Layers)
            {
                var samples = Synthesiser.Play(layer, pitch, stroke.Length, 1, random);
                Synthesiser.Scale(samples, force * Synthesiser.Decibels(stroke.Gain));
                yield return ((int)(at * Synthesiser.Rate), samples);
            }
        }
    }

    static void AddRoom(float[] mix, double seconds, double share)
    {
        const double moment = 0.05;
        var room = new Room(seconds);
        var tail = new float[mix.Length];
        for (var i = 0; i < mix.Length; i++)
        {
            var (left, right) = room.Run(mix[i]);
            tail[i] = left + right;
        }
        Synthesiser.Scale(tail, share * Loudness.Loudest(moment, mix) / Math.Max(1e-9, Loudness.Loudest(moment, tail)));
        for (var i = 0; i < mix.Length; i++)
            mix[i] += tail[i];
    }

    static float[] Trim(float[] mix)
    {
        var loudest = mix.Max(Math.Abs);
        var fade = (int)(LastFade * Synthesiser.Rate);
        var end = Math.Min(mix.Length, Array.FindLastIndex(mix, sample => Math.Abs(sample) > loudest * Gone) + fade);
        var sound = mix[..Math.Max(1, end)];
        for (var i = Math.Max(0, end - fade); i < end; i++)
            sound[i] *= (float)(end - 1 - i) / fade;
        return sound;
    }
}
