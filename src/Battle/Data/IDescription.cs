namespace Kalvo.Engine.Descriptions;

/// <summary>Marks the records that make up the data of the game.</summary>
public interface IDescription;
