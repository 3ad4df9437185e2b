namespace Journeys;

/// <summary>The scripted player could not go on, or saw something wrong.</summary>
public sealed class JourneyException(string message) : Exception(message);
