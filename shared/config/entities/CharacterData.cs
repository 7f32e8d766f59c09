namespace Corvane;

/// <summary>A character of the game, with a portrait, a voice and lines of dialogue.</summary>
public class CharacterData : MovableEntityData
{
    /// <summary>The full-length portrait.</summary>
    [NamedAfterRecord]
    public AssetReferenceSprite full = new();

    /// <summary>The sound that plays when the player taps the character.</summary>
    public AssetReferenceAudioClip voice = new();

    /// <summary>The character's lines for orders, used one after the other.</summary>
    public List<Lkey> orderMessages = [];

    /// <summary>Whether the character can bring orders to the architecture bureau.</summary>
    public bool availableInBureau;

    /// <summary>The character's lines for orders of the architecture bureau, used one after the other.</summary>
    public List<Lkey> bureauMessages = [];
}
