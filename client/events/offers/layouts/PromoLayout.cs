namespace Corvane.Gui.Events;

/// <summary>The common part of all offers' pages: a window with the seller, the description and the remaining time on the left.</summary>
public abstract class PromoLayout : PromoBlockRenderer
{
    /// <summary>The left edge, width and lower edge of the area for the offer's content, in UI units from the upper left corner of the window.</summary>
    protected const float Left = 352, Width = 1240, Bottom = 742;

    /// <summary>The distance from the lower edge of the card to the centre of its button, in UI units.</summary>
    protected const float ButtonY = 82;

    protected PromoLayout()
    {
        var window = new StallWindow("", StallWindow.Events) { Closing = () => Object.GetAbove<UIScreen>()!.Close() }.In(Anchor.Fill);
        var words = Lettering.Sentence("", 30).WrappedAt(238);
        Content = window.Content;
        // The left side, from top to bottom. The bubble's tail ends above the seller's head.
        const float middle = 170;
        Content.Add(
            new PromoDurationRenderer().Around(middle, 70),
            new Bubble(words) { TailLength = 26, Padding = new(28, 20) }.Over(middle - 5, 392),
            Icons.Image("jeff", 372).Around(middle + 4, 584));
        // The PromoScreen shows the pages of all offers side by side. Those beside the open one are darker.
        window.Add(new PromoFadeRenderer(Palette.Dim.Fade(.5f)).In(Anchor.Fill, 14));
        Children = [window, new PromoHeaderRenderer(window.Board, words)];
        this.In(Anchor.Fill);
    }

    /// <summary>The content of the window. Subclasses add what the offer sells.</summary>
    protected Panel Content { get; }

    /// <summary>Adds a white card for everything that belongs to the offer.</summary>
    protected void AddCard(params ReadOnlySpan<UIComponent> parts)
    {
        const float height = 700;
        var card = new Panel { With = [new BlockShape(Palette.Card, 30, 8).Drawn()] }.At(Left, Bottom - height, Width, height);
        card.Add(parts);
        Content.Add(card);
    }

    /// <summary>Creates the button that buys the offer, for the lower edge of the card.</summary>
    /// <param name="sold">The text that replaces the button after the purchase, until the offer is on sale again.</param>
    protected static Panel CreateBuyButton(Lkey sold)
    {
        const float height = 112;
        var button = new PromoBuyButtonRenderer().Sized(480, height);
        var text = Lettering.Plain("", 40).Localized(sold).Centred().In(Anchor.Fill);
        return new Panel { Children = [button, text, new PromoCooldownRenderer(button, text)] }.Sized(Width - 120, height).On(Anchor.Bottom, y: ButtonY);
    }
}
