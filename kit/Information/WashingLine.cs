namespace Corvane.Kit;

/// <summary>A washing line with five equal things, such as gloves. The further to the right a thing hangs, the wetter it is.</summary>
public sealed class WashingLine : UIComponent
{
    const int Things = 5;

    /// <summary>How far the line sags, in UI units.</summary>
    const float Sag = 26;

    /// <summary>The width and height of a thing, in UI units.</summary>
    const float ThingSize = 116;

    /// <summary>The points at which drops start to fall, relative to the centre of a thing. The wetter the thing is, the more points it uses.</summary>
    static readonly Vector2[] DropStarts = [new(-22, -62), new(2, -78)];

    /// <param name="icon">The name of the things' picture.</param>
    /// <param name="width">The length of the line, in UI units.</param>
    /// <param name="sign">A sign below the first thing, for example with the time until it is dry.</param>
    public WashingLine(string icon, float width, UIComponent sign)
    {
        var line = new WashingLineShape(Things, width, Sag);
        With = [line.Drawn()];
        this.Sized(height: Sag);
        for (int i = 0; i < Things; i++)
        {
            // Things hang from the lower edge of the line.
            const float distanceToCentre = ThingSize / 2 + 4;
            var peg = line.At(i);
            var thing = CreateThing(icon, wetness: i / (Things - 1f));
            this.Add(thing.On(Anchor.TopLeft, peg.X, peg.Y + distanceToCentre));
        }
        // Just below the first thing.
        this.Add(sign.On(Anchor.TopLeft, line.At(0).X + 18, 162));
    }

    /// <summary>Creates a thing. The wetter it is, the bluer it looks, and the more drops it loses.</summary>
    /// <param name="wetness">From 0 for a dry thing to 1.</param>
    static Image CreateThing(string icon, float wetness)
    {
        var thing = Icons.Image(icon, ThingSize);
        thing.Color = Color.Lerp(Color.White, Color.Hex(0xA9CDEA), wetness);
        int drops = (int)MathF.Ceiling(wetness * DropStarts.Length);
        for (int i = 0; i < drops; i++)
        {
            // Each drop has another delay, so that they don't all fall together.
            float delay = wetness * 1.2f + i * .7f;
            thing.Add(CreateDrop(delay).On(Anchor.Center, DropStarts[i].X, DropStarts[i].Y));
        }
        return thing;
    }

    /// <summary>Creates a drop of water that falls again and again, and fades on its way.</summary>
    /// <param name="delay">The time until it first falls, in seconds.</param>
    static Image CreateDrop(float delay)
    {
        const float height = 110;
        var water = Icons.Image("fx-drop", 30);
        water.Color = Tone.Sky.Face;
        water.Animate(0, 1, 1.4f, fallen =>
        {
            water.Rect.Shift = new(0, -height * fallen);
            water.Color = Tone.Sky.Face.Fade(1 - fallen);
        }, Ease.InQuad).InRealTime().After(delay).Repeat();
        return water;
    }
}
