namespace Corvane.Bake.Models;

enum HairStyle { Short, Bun, Braids, Braid, Puffs, Long, Curls, Wild, Bob }

enum Outfit { Shirt, Dungarees, Apron, Dress, Coat, Waistcoat, Overall }

enum Headwear { None, Straw, Cap, Captain, Flowers, Explorer, Pilot, Racer, HardHat }

/// <summary>The look of a person.</summary>
/// <param name="Outfit">What the person wears over the shirt.</param>
/// <param name="Clothes">The colour of the outfit.</param>
sealed record PersonLook(Paint Skin, Paint Hair, HairStyle Style, Paint Shirt, Outfit Outfit, Paint Clothes)
{
    public Paint Trousers { get; init; } = Palette.Denim;
    public Paint Shoes { get; init; } = Palette.Wood;
    public Headwear Hat { get; init; }
    public Paint HatPaint { get; init; } = Palette.Straw;
    public Paint HatBand { get; init; } = Palette.Red;

    public bool HasGlasses { get; init; }
    public bool HasFreckles { get; init; }
    public bool HasMoustache { get; init; }
    public bool HasBeard { get; init; }
    public bool HasLashes { get; init; }
    public Paint? Scarf { get; init; }
    public Paint Eyes { get; init; } = 0x9A5B30;

    /// <summary>The colour of the glasses in large pictures.</summary>
    public Paint Frames { get; init; } = 0xD9663C;

    /// <summary>The height of the person. 1 is average.</summary>
    public float Height { get; init; } = 1;
    public float Girth { get; init; } = 1;

    /// <summary>Builds an object in the right hand. The middle of the hand is at the current position.</summary>
    public Action<Kit>? Holds { get; init; }

    /// <summary>Builds something that the person wears on the chest, such as a camera. The current position is the front of the chest.</summary>
    public Action<Kit>? Wears { get; init; }

    /// <summary>The pose of the person in large pictures.</summary>
    public Posture Posture { get; init; } = Posture.Standing;
    public Mood Mood { get; init; } = Mood.Friendly;
}
