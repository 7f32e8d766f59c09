using System.Numerics;

namespace Corvane;

/// <summary>A character who waits on the map, from the start of one goal until another goal is completed.</summary>
public class ExpeditionPersonData
{
    public CharacterData character = null!;

    /// <summary>The character's position, in squares of <see cref="ExpeditionSceneData.SquareCells"/> cells.</summary>
    public Vector2 at;

    /// <summary>The goal with whose start the character appears. Null if the character is there from the beginning.</summary>
    public ExpeditionNode? from;

    /// <summary>The goal after which the character leaves. Null if the character stays until the expedition ends.</summary>
    public ExpeditionNode? until;
}
