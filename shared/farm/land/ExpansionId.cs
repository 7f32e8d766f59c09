namespace Corvane;

/// <summary>A zone of the farm: its position in the scene's list of expansions.</summary>
public enum ExpansionId
{
    None = 0,
}
