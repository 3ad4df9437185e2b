namespace Kalvo.Engine.Utils;

/// <summary>Copies whole graphs of objects: nothing is shared with the source, and fields that are not serialised come out empty.</summary>
public static class DeepClone
{
    public static T Clone<T>(T value) where T : notnull => ObjectSerializer.Deserialize<T>(ObjectSerializer.Serialize(value));
}
