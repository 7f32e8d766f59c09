namespace Corvane.Kit;

/// <summary>A reward on a round plate. A check mark shows that the player has reached it.</summary>
public sealed class Award : UIComponent
{
    readonly ShapeImage _plate = new() { TakesPointers = false };

    /// <param name="icon">The name of the picture.</param>
    /// <param name="count">The number of items in the reward, as text. Empty for a single item.</param>
    /// <param name="radius">The radius of the round plate behind the picture.</param>
    /// <param name="isReached">Whether the player has reached the reward.</param>
    public Award(string icon, string count = "", float radius = 44, bool isReached = false)
    {
        var picture = Icons.Image(icon, radius * 1.72f);
        picture.Rect.Position = new(0, count == "" ? 0 : radius * .08f);
        var mark = isReached ? Badge.Check(radius * .42f) : Lettering.Outlined(count, 26);
        mark.Rect.Anchor = (isReached ? Anchor.TopRight : Anchor.Bottom) with { Pivot = new(.5f) };
        mark.Rect.Position = isReached ? new(-radius * .2f) : new(0, 4);
        With = [_plate];
        Children = [picture, mark];
        Rect.Size = new(2 * radius);
        _plate.Shape = new PlateShape(isReached ? Color.Hex(0xEAF3CF) : Palette.White, radius)
        {
            Rim = (isReached ? Tone.Leaf.Face : Tone.Honey.Face, 5),
            HasShadow = true
        };
    }

    /// <summary>The colour of the plate, for rewards that should stand out.</summary>
    public Color Color { set => _plate.Shape = ((PlateShape)_plate.Shape!) with { Color = value }; }
}
