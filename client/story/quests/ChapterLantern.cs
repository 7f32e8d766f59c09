namespace Corvane.Gui.Story;

/// <summary>A lantern at the top of the journal, for a chapter of the story. It hangs on a cord from the upper edge of its parent.</summary>
public sealed class ChapterLantern : UIComponent
{
    /// <summary>How far the cord continues above the parent, where the awning of the journal hides its end, in UI units.</summary>
    const float HiddenCord = 60;

    /// <param name="number">The number of the lantern, starting at 1. Lanterns with even numbers hang lower.</param>
    public ChapterLantern(int number, Stage stage)
    {
        // The current lantern stands out: it is larger and brighter, and always hangs low.
        bool isCurrent = stage == Stage.Current, isLit = stage != Stage.Later;
        var (size, brightness) = isCurrent ? (210f, .9f) : (164f, .55f);
        float cordLength = isCurrent || number % 2 == 0 ? 32 : 16;
        var cord = new Image { Color = Color.Hex(0x8B6242), TakesPointers = false };
        this.Add(cord.Sized(5, HiddenCord + cordLength).In(Anchor.Top, new(0, -HiddenCord, 0, 0)));

        // The cord ends inside the ring at the top of the lantern. The light is slightly below the middle of the picture.
        float top = cordLength - 18;
        if (isLit)
        {
            var glow = Icons.Image("fx-glow", size * 1.65f);
            glow.Color = Color.Hex(0xFFC24A).Fade(brightness);
            this.Add(glow.On(Anchor.Top, y: top + size / 2 + 8));
        }
        var lantern = Icons.Image(isLit ? "storyPoints" : "lanternOut", size);
        lantern.Add(CreateMark(number, stage));
        this.Add(lantern.In(Anchor.Top, new(0, top, 0, 0)));
    }

    public enum Stage
    {
        /// <summary>The chapter is completed.</summary>
        Told,

        Current,
        Later,
    }

    static UIComponent CreateMark(int number, Stage stage) => stage switch
    {
        Stage.Told => Badge.Check(21).On(Anchor.BottomRight, 36, 32),
        Stage.Current => new Badge($"{number}", Tone.Honey, 27).On(Anchor.BottomRight, 44, 38),
        _ => new Badge($"{number}", Tone.Off with { Face = Tone.Off.Lip }, 21).On(Anchor.BottomRight, 36, 32),
    };
}
