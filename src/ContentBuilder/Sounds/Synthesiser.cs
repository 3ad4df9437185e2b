using System.Runtime.Intrinsics;

namespace ContentBuilder.Sounds;

/// <summary>Makes the samples of one note of one layer.</summary>
static class Synthesiser
{
    public const int Rate = 32000;

    /// <summary>Pitches and filters move in steps of so many samples.</summary>
    const int Block = 16;

    /// <summary>Nothing above this is made: it would come back as a false tone.</summary>
    const double Highest = Rate * 0.45;

    /// <summary>A note of a layer is measured by its loudest moment of this length, in seconds.</summary>
    const double Moment = 0.05;

    const int Lanes = 4;

    const double Silence = 6.9; // the natural logarithm of 60 dB

    /// <param name="pitch">In Hz.</param>
    /// <param name="held">For how long the note is written, in seconds.</param>
    /// <param name="force">1 for a firm stroke; a weaker one is softer and duller.</param>
    public static float[] Play(Layer layer, double pitch, double held, double force, Random random)
    {
        var length = layer.Release > 0 ? Math.Min(held, layer.Length) + layer.Release : layer.Length;
        var sound = new float[Math.Max(1, (int)(length * Rate))];
        var bend = Bend(layer, pitch * Semitones(layer.Up), sound.Length);
        if (layer.Matter == Matter.Noise)
            AddNoise(sound, layer, random);
        else if (layer.Matter == Matter.Tone)
            AddTone(sound, layer, bend, random);
        else
            AddModes(sound, layer, bend, layer.Bright + (force - 1) * 0.4, random);

        Filter(sound, layer.Low, layer.Peak, output => output.Low);
        Filter(sound, layer.High, layer.Peak, output => output.High);
        Filter(sound, layer.Band, layer.Peak, output => output.Band);
        Shape(sound, layer, held);
        if (layer.Drive > 0)
            for (var i = 0; i < sound.Length; i++)
                sound[i] = (float)Math.Tanh(sound[i] * (1 + layer.Drive * 4));

        var loudness = Loudness.Loudest(Moment, sound);
        Scale(sound, loudness > 0 ? force * Decibels(layer.Gain) / loudness : 0);
        return sound;
    }

    public static double Semitones(double count) => Math.Pow(2, count / 12);

    public static double Decibels(double gain) => Math.Pow(10, gain / 20);

    public static void Scale(float[] sound, double by)
    {
        for (var i = 0; i < sound.Length; i++)
            sound[i] = (float)(sound[i] * by);
    }

    /// <summary>The pitch in Hz for each block.</summary>
    static double[] Bend(Layer layer, double pitch, int length)
    {
        var bend = new double[length / Block + 1];
        var time = layer.From.Length > 1 ? layer.From[1] : (double)length / Rate;
        for (var i = 0; i < bend.Length; i++)
        {
            var now = (double)i * Block / Rate;
            var away = Math.Max(0, 1 - now / time);
            var semitones = layer.From.Length > 0 ? layer.From[0] * away * away : 0;
            if (layer.Vibrato.Length > 1)
                semitones += layer.Vibrato[0] * Math.Sin(now * layer.Vibrato[1] * 2 * Math.PI) * Math.Min(1, now / 0.25);
            bend[i] = semitones == 0 ? pitch : pitch * Semitones(semitones);
        }
        return bend;
    }

    /// <summary>Four modes at a time: each is a point that turns around and comes nearer to the middle.</summary>
    static void AddModes(float[] sound, Layer layer, double[] bend, double bright, Random random)
    {
        var highest = bend.Max();
        var isSteady = layer.From.Length == 0 && layer.Vibrato.Length == 0;
        var modes = Mode.Of(layer.Matter).Where(mode => highest * mode.Ratio < Highest).Select(mode => new Mode(
            mode.Ratio,
            mode.Loudness * Math.Pow(mode.Ratio, (bright - 0.5) * 2.4) * (0.9 + 0.2 * random.NextDouble()),
            layer.Decay * mode.Ringing * (0.94 + 0.12 * random.NextDouble()))).ToList();
        for (var first = 0; first < modes.Count; first += Lanes)
        {
            var lanes = modes.GetRange(first, Math.Min(Lanes, modes.Count - first));
            var end = Math.Min(sound.Length, (int)(lanes.Max(mode => mode.Ringing) * Rate * 1.2));
            var fade = Each(mode => Math.Exp(-Silence / (mode.Ringing * Rate)));
            var (x, y) = (Each(mode => mode.Loudness), Vector256<double>.Zero);
            Vector256<double> cosine = default, sine = default;
            for (var start = 0; start < end; start += Block)
            {
                if (start == 0 || !isSteady)
                {
                    var turn = 2 * Math.PI * bend[start / Block] / Rate;
                    (cosine, sine) = (Each(mode => Math.Cos(turn * mode.Ratio)) * fade, Each(mode => Math.Sin(turn * mode.Ratio)) * fade);
                }
                var part = sound.AsSpan(start, Math.Min(Block, end - start));
                for (var i = 0; i < part.Length; i++)
                {
                    (x, y) = (x * cosine - y * sine, x * sine + y * cosine);
                    part[i] += (float)Vector256.Sum(y);
                }
            }

            Vector256<double> Each(Func<Mode, double> value)
            {
                Span<double> values = stackalloc double[Lanes];
                for (var i = 0; i < lanes.Count; i++)
                    values[i] = value(lanes[i]);
                return Vector256.Create<double>(values);
            }
        }
    }

    static void AddTone(float[] sound, Layer layer, double[] bend, Random random)
    {
        var table = WaveTable.Of(layer.Wave, (int)(Highest / bend.Max()));
        for (var copy = 0; copy < (layer.Wide > 0 ? 2 : 1); copy++)
        {
            var phase = copy == 0 ? 0 : random.NextDouble();
            var off = layer.Wide > 0 ? Semitones((copy - 0.5) * layer.Wide) : 1;
            for (var i = 0; i < sound.Length; i++)
            {
                phase += bend[i / Block] * off / Rate;
                phase -= Math.Floor(phase);
                sound[i] += WaveTable.At(table, phase);
            }
        }
    }

    static void AddNoise(float[] sound, Layer layer, Random random)
    {
        for (var i = 0; i < sound.Length; i++)
            if (layer.Grain == 0 || random.NextDouble() < layer.Grain / Rate)
                sound[i] = (float)(random.NextDouble() * 2 - 1);
    }

    static void Filter(float[] sound, double[] corner, double peak, Func<(double Low, double Band, double High), double> output)
    {
        if (corner.Length == 0)
            return;

        var filter = new StateFilter();
        for (var i = 0; i < sound.Length; i++)
        {
            if (i == 0 || (corner.Length > 1 && i % Block == 0))
                filter.Set(corner.Length > 1 ? corner[0] * Math.Pow(corner[1] / corner[0], Math.Min(1, 1.6 * i / sound.Length)) : corner[0], peak);
            sound[i] = (float)output(filter.Run(sound[i]));
        }
    }

    static void Shape(float[] sound, Layer layer, double held)
    {
        const double lastFade = 0.008;
        var rings = layer.Matter > Matter.Noise;
        for (var i = 0; i < sound.Length; i++)
        {
            var now = (double)i / Rate;
            var level = now < layer.Attack ? 0.5 - 0.5 * Math.Cos(Math.PI * now / layer.Attack) : 1;
            if (!rings && now > layer.Attack + layer.Hold)
                level *= Math.Exp(-Silence * (now - layer.Attack - layer.Hold) / layer.Decay);
            if (layer.Release > 0 && now > held)
                level *= Math.Exp(-Silence * (now - held) / layer.Release);
            if (layer.Tremolo.Length > 1)
                level *= 1 - layer.Tremolo[0] * (0.5 - 0.5 * Math.Cos(now * layer.Tremolo[1] * 2 * Math.PI));
            var left = (double)(sound.Length - 1 - i) / Rate;
            if (left < lastFade)
                level *= left / lastFade;
            sound[i] = (float)(sound[i] * level);
        }
    }
}
