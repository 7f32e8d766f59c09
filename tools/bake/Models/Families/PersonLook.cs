namespace Corvane.Bake.Models;

enum HairStyle { Short, Bun, Braids, Braid, Puffs, Long, Curls, Wild }

enum Outfit { Shirt, Dungarees, Apron, Dress, Coat, Waistcoat, Overall }

enum Headwear { None, Straw, Cap, Captain, Flowers, Explorer, Pilot, Racer, HardHat }

/// <summary>What tells one person from another.</summary>
/// <param name="Clothes">The outfit over the shirt.</param>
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
    public Paint? Scarf { get; init; }

    /// <summary>1 is usual.</summary>
    public float Height { get; init; } = 1;
    public float Girth { get; init; } = 1;

    /// <summary>Built at the right hand, around its middle.</summary>
    public Action<Kit>? Holds { get; init; }

    /// <summary>Built on the chest, around its front.</summary>
    public Action<Kit>? Wears { get; init; }
}
