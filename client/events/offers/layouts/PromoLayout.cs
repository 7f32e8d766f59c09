using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>The common part of all offers' pages: a window with the seller, the description and the remaining time on the left.</summary>
public abstract class PromoLayout : PromoBlockRenderer
{
    /// <summary>The left edge, width and lower edge of the area for the offer's content, in UI units from the upper left corner of the window.</summary>
    protected const float Left = 352, Width = 1240, Bottom = 742;

    /// <summary>The distance from the lower edge of a <see cref="Card"/> to the centre of its button, in UI units.</summary>
    protected const float ButtonY = 82;

    const float WordsWidth = 238;

    protected PromoLayout()
    {
        var window = new StallWindow("", StallWindow.Events)
        {
            Closing = () => Object.GetAbove<UIScreen>()!.Close(),
            Rect = { Anchor = Anchor.Fill, Margins = 0 }
        };
        Content = window.Content;
        var words = Lettering.Sentence("", 30);
        var bubble = new Bubble(words) { TailFrom = new(.5f, 0), TailLength = 26, Padding = new(28, 20) }.Over(165, 392);
        Content.Add(new PromoDurationRenderer().Around(170, 70), bubble, Icons.Image("jeff", 372).At(-12, 398));
        this.In(Anchor.Fill);
        window.Add(new PromoFadeRenderer(Palette.Dim.Fade(.5f)) { Rect = { Anchor = Anchor.Fill, Margins = 14 } });
        Children = [window, new PromoHeaderRenderer(window.Board, words, WordsWidth)];
    }

    protected Panel Content { get; }

    /// <summary>Creates a white card that stands at the bottom of the window.</summary>
    protected static UIComponent Card(float x, float width, float height) =>
        new Panel { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 30, 8), TakesPointers = false }] }.At(x, Bottom - height, width, height);
}
