namespace Corvane.Gui.Events;

/// <summary>The summary of a past or future newspaper article, in a narrow column. The picture and the stamp of a future article are grey.</summary>
public sealed class ClosedArticle : UIComponent
{
    const float Width = ArticlesStageView.closedArticlesWidth, StampSize = 124;

    /// <summary>The height of the area at the bottom that is kept free for the stamp.</summary>
    const float StampArea = 166;

    /// <param name="status">The text at the top, such as "Tomorrow".</param>
    /// <param name="awards">The number of awards that the player has reached with a past article, or null for a future article.</param>
    public ClosedArticle(CoreEventDayData day, Lkey status, Lkey description, int? awards)
    {
        bool isPrinted = awards != null;
        // Looks like small print, and fills the space that the texts leave.
        var smallPrint = new LinesShape(isPrinted ? Palette.Mocha.Fade(.3f) : Palette.Biscuit.Fade(.55f)).Drawn().Sized(Width - 8, 0);
        smallPrint.Rect.Grow = 1;
        Rect.Size = new(Width, ArticlesStageView.Height);
        Children =
        [
            new Column
            {
                Gap = 10,
                Align = new(.5f, 1),
                Children =
                [
                    Lettering.Plain("", 26, Palette.Mocha).Localized(status).Centred().Sized(Width, 34),
                    CreatePicture(day, isPrinted).Sized(Width, 184),
                    // Headlines may be slightly wider than the column.
                    Lettering.Plain("", 27, isPrinted ? Palette.Cocoa : Palette.Mocha).Localized(day.caption).Centred().Sized(Width + 8),
                    Lettering.Sentence("", 24, Palette.Mocha).Localized(description).Centred().Sized(Width),
                    smallPrint
                ]
            }.In(Anchor.Fill, new(0, 0, 0, StampArea))
        ];
        if (awards > 0)
            Stamp = CreateStamp(awards.Value);
        if ((isPrinted ? Stamp : CreateStampOutline()) is { } stamp)
            this.Add(stamp.Sized(StampSize, StampSize).On(Anchor.Bottom, y: 92));
    }

    /// <summary>The stamp with the number of awards. Null for a future article, and for a past one without awards.</summary>
    public UIComponent? Stamp { get; }

    static Panel CreatePicture(CoreEventDayData day, bool isPrinted)
    {
        var paper = new PlateShape(isPrinted ? Color.Hex(0xF4D79A) : Palette.Butter, 12);
        var picture = new Panel { With = [paper.Drawn(), new Mask()] };
        if (day.Character is not { } character)
            return picture;
        var person = Icons.Image(character.icon.guid, 200).In(Anchor.Bottom, new(0, 0, 0, -22));
        if (!isPrinted)
            TurnGrey(person, .6f);
        picture.Add(person);
        return picture;
    }

    static Panel CreateStamp(int awards) => new()
    {
        With = [(new PlateShape(Color.Hex(0xFFF1C9), StampSize / 2) { Rim = (Tone.Honey.Face, 6) }).Drawn()],
        Object = { Angles = new(0, 0, 8) },
        Children =
        [
            Icons.Image("frontPage", 96).On(Anchor.Center, y: 10),
            Lettering.Outlined("", 38).Localized(GlobalKeys.PlusValue[awards]).On(Anchor.Bottom, y: 18)
        ]
    };

    /// <summary>Creates the dashed outline where a future article will get its stamp.</summary>
    static Panel CreateStampOutline()
    {
        var sheet = Icons.Image("frontPage", 90);
        TurnGrey(sheet, .35f);
        var outline = new PlateShape(Color.Clear, StampSize / 2) { Line = (Palette.Crust, 4), IsDashed = true };
        return new() { With = [outline.Drawn()], Children = [sheet] };
    }

    static void TurnGrey(Image image, float opacity)
    {
        image.Material = Grey.Material;
        image.Color = Color.White.Fade(opacity);
    }
}
