namespace Corvane.Kit;

/// <summary>A washing line with five equal things, such as gloves. The further to the right a thing hangs, the wetter it is.</summary>
public sealed class WashingLine : UIComponent
{
    const int Things = 5;

    /// <summary>How far the line sags, in UI units.</summary>
    const float Sag = 26;

    /// <param name="icon">The name of the things' picture.</param>
    /// <param name="width">The length of the line, in UI units.</param>
    /// <param name="sign">A sign below the first thing, for example with the time until it is dry.</param>
    public WashingLine(string icon, float width, UIComponent sign)
    {
        var line = (WashingLineShape)new WashingLineShape(Things).ForSize(new(width, Sag));
        With = [line.Drawn()];
        this.Sized(height: Sag);
        for (int i = 0; i < Things; i++)
        {
            var peg = line.At(i);
            this.Add(CreateThing(icon, i).On(Anchor.TopLeft, peg.X, peg.Y + 62));
        }
        this.Add(sign.On(Anchor.TopLeft, line.At(0).X + 18, 162));
    }

    /// <summary>Creates the thing with this index on the line. Wet things are bluer and lose more drops.</summary>
    static Image CreateThing(string icon, int index)
    {
        var thing = Icons.Image(icon, 116);
        thing.Color = Color.Lerp(Color.White, Color.Hex(0xA9CDEA), index / (Things - 1f));
        int drops = (index + 1) / 2;
        for (int i = 0; i < drops; i++)
            thing.Add(CreateDrop(delay: index * .3f + i * .7f).On(Anchor.Center, i * 24 - 22, -62 - i % 2 * 16));
        return thing;
    }

    /// <summary>Creates a drop of water that falls again and again.</summary>
    /// <param name="delay">The time until it first falls, in seconds, so that the drops don't fall together.</param>
    static Image CreateDrop(float delay)
    {
        var water = Icons.Image("fx-drop", 30);
        water.Color = Tone.Sky.Face;
        water.Animate(0, 1, 1.4f, time =>
        {
            water.Rect.Shift = new(0, -110 * time * time);
            water.Color = Tone.Sky.Face.Fade(1 - time * time);
        }, Ease.Linear).InRealTime().After(delay).Repeat();
        return water;
    }
}
