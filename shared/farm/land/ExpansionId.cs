namespace Corvane;

/// <summary>An expansion (a piece of the farm's land), given by its index in <see cref="HomeSceneData.expansions"/>.</summary>
public enum ExpansionId
{
    None = 0,
}
