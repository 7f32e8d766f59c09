namespace Corvane;

/// <summary>Somebody with a name and a voice.</summary>
public class CharacterData : MovableEntityData
{
    /// <summary>The portrait, from head to foot.</summary>
    [NamedAfterRecord]
    public AssetReferenceSprite full = new();

    /// <summary>How they answer a tap.</summary>
    public AssetReferenceAudioClip voice = new();

    /// <summary>Said with orders, in turn.</summary>
    public List<Lkey> orderMessages = [];

    /// <summary>May bring orders to the architecture bureau.</summary>
    public bool availableInBureau;

    /// <summary>Said with bureau orders, in turn.</summary>
    public List<Lkey> bureauMessages = [];
}
