namespace Platform.Effects;

/// <summary>A line of an effect as it was read: how long it shows, and how it is added to a new effect.</summary>
sealed record EffectPart(float Seconds, Action<Effect> AddTo);
