namespace Corvane.Gui.Events;

/// <summary>The summary of a past or future newspaper article, in a narrow column.</summary>
/// <remarks>A past article has a stamp with the number of its awards. A future one is paler, and an outline shows where its stamp will be.</remarks>
public sealed class ClosedArticle : UIComponent
{
    const float Width = ArticlesStageView.closedArticlesWidth, StampSize = 124;

    /// <summary>The height of the area at the bottom that is kept free for the stamp.</summary>
    const float StampArea = 166;

    ClosedArticle(CoreEventDayData day, Lkey status, Lkey description, bool isPast, UIComponent? stampOrOutline)
    {
        var (headlineColor, linesColor) = isPast ? (Palette.Cocoa, Palette.Mocha.Fade(.3f)) : (Palette.Mocha, Palette.Biscuit.Fade(.55f));
        // Looks like small print, and fills the space that the texts leave.
        var smallPrint = new LinesShape(linesColor).Drawn().Sized(Width - 8, 0);
        smallPrint.Rect.Grow = 1;
        Rect.Size = new(Width, ArticlesStageView.Height);
        var column = new Column
        {
            Gap = 10,
            Align = new(.5f, 1),
            Children =
            [
                Lettering.Plain("", 26, Palette.Mocha).Localized(status).Centred().Sized(Width, 34),
                CreatePicture(day.Character, isPast).Sized(Width, 184),
                // Headlines may be slightly wider than the column.
                Lettering.Plain("", 27, headlineColor).Localized(day.caption).Centred().Sized(Width + 8),
                Lettering.Sentence("", 24, Palette.Mocha).Localized(description).Centred().Sized(Width),
                smallPrint
            ]
        };
        Children = [column.In(Anchor.Fill, new(0, 0, 0, StampArea))];
        Stamp = isPast ? stampOrOutline : null;
        if (stampOrOutline != null)
            this.Add(stampOrOutline.Sized(StampSize, StampSize).On(Anchor.Bottom, y: 92));
    }

    /// <summary>The stamp with the number of awards. Null for a future article, and for a past one without awards.</summary>
    public UIComponent? Stamp { get; }

    /// <param name="status">The text at the top, such as "Printed".</param>
    /// <param name="awards">The number of awards that the player has reached with the article.</param>
    public static ClosedArticle CreatePast(CoreEventDayData day, Lkey status, Lkey description, int awards) =>
        new(day, status, description, isPast: true, awards > 0 ? CreateStamp(awards) : null);

    public static ClosedArticle CreateFuture(CoreEventDayData day, Lkey status) =>
        new(day, status, day.SoonDescription, isPast: false, CreateStampOutline());

    static Panel CreatePicture(CharacterData? character, bool isPast)
    {
        var paper = new PlateShape(isPast ? Color.Hex(0xF4D79A) : Palette.Butter, 12);
        var person = Icons.Image(character?.icon.GetSprite(), 200).In(Anchor.Bottom, new(0, 0, 0, -22));
        return new() { With = [paper.Drawn(), new Mask()], Children = [isPast ? person : person.InGrey(opacity: .6f)] };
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

    static Panel CreateStampOutline()
    {
        var outline = new PlateShape(Color.Clear, StampSize / 2) { Line = (Palette.Crust, 4), IsDashed = true };
        return new() { With = [outline.Drawn()], Children = [Icons.Image("frontPage", 90).InGrey(opacity: .35f)] };
    }
}
