using System.Numerics;
using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>Offered to authors: ranges, directions and clock times of a number.</summary>
public static class FloatEx
{
    extension(float value)
    {
        public float Abs() => MathF.Abs(value);

        /// <summary>Maps the value from its place in one range to the same place in another; not limited to either.</summary>
        public float Remap(float from1, float to1, float from2, float to2) => value.Remap01(from1, to1) * (to2 - from2) + from2;

        public float Remap01(float from1, float to1) => (value - from1) / (to1 - from1);
        public Vector3 ToVector3() => new(value);
        public float RandomTo() => Random.Shared.NextSingle() * value;
        public float WithRandomSign() => Random.Shared.NextSingle() > 0.5f ? value : -value;

        /// <summary>The axis turned by this angle, in degrees, in the plane of the screen.</summary>
        public Vector2 ToDirection(Vector3 axis) => Vector3.Transform(axis, Angles.Turn(new Vector3(0, 0, value))).ToV2FromXY();

        /// <summary>
        /// Seconds as a clock shows them, in one of a few formats ("0:00.00", "#00:00" …). Those without minutes put a colon
        /// between seconds and fraction.
        /// </summary>
        public string FloatToTime(string format)
        {
            var minutes = Math.Floor(value / 60);
            var seconds = Math.Floor(value) % 60;
            return format switch
            {
                "0:00.0" => $"{minutes:0}:{seconds:00}.{Part(10):0}",
                "0:00.00" => $"{minutes:0}:{seconds:00}.{Part(100):00}",
                "0:00.000" => $"{minutes:0}:{seconds:00}.{Part(1000):000}",
                "#0:00.0" => $"{minutes:#0}:{seconds:00}.{Part(10):0}",
                "#0:00.00" => $"{minutes:#0}:{seconds:00}.{Part(100):00}",
                "#0:00.000" => $"{minutes:#0}:{seconds:00}.{Part(1000):000}",
                "#0:00" => $"{minutes:#0}:{seconds:00}",
                "#00:00" => $"{minutes:#00}:{seconds:00}",
                "00.0" => $"{seconds:00}:{Part(10):0}",
                "00.00" => $"{seconds:00}:{Part(100):00}",
                "00.000" => $"{seconds:00}:{Part(1000):000}",
                "#0.0" => $"{seconds:#0}:{Part(10):0}",
                "#00.000" => $"{seconds:#00}:{Part(1000):000}",
                _ => "error",
            };

            double Part(int parts) => Math.Floor(value * parts % parts);
        }
    }
}
