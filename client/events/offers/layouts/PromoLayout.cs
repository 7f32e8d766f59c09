namespace Corvane.Gui.Events;

/// <summary>The common part of all offers' pages: a window with the seller, the description and the remaining time on the left.</summary>
public abstract class PromoLayout : PromoBlockRenderer
{
    /// <summary>The width of <see cref="Content"/>, in UI units.</summary>
    protected const float Width = 1240;

    /// <summary>The distance from the lower edge of the card to the centre of its button, in UI units.</summary>
    protected const float ButtonY = 82;

    protected PromoLayout()
    {
        var window = new StallWindow("", StallWindow.Events) { Closing = () => Object.GetAbove<UIScreen>()!.Close() }.In(Anchor.Fill);
        var words = Lettering.Sentence("", 30).WrappedAt(238);
        // The left side, from top to bottom. The bubble's tail ends above the seller's head.
        const float middle = 170;
        window.Content.Add(
            new PromoDurationRenderer().Around(middle, 70),
            new Bubble(words) { TailLength = 26, Padding = new(28, 20) }.Over(middle - 5, 392),
            Icons.Image("jeff", 372).Around(middle + 4, 584),
            Content.At(352, 0, Width, 742));
        // The PromoScreen shows the pages of all offers side by side. Those beside the open one are darker.
        window.Add(new PromoFadeRenderer(Palette.Dim.Fade(.5f)).In(Anchor.Fill, 14));
        Children = [window, new PromoHeaderRenderer(window.Board, words)];
        this.In(Anchor.Fill);
    }

    /// <summary>The large area beside the seller. Subclasses add what the offer sells.</summary>
    protected Panel Content { get; } = new();

    /// <summary>Adds a white card for everything that belongs to the offer. Its badge, if any, is on the upper right corner.</summary>
    protected void AddCard(params ReadOnlySpan<UIComponent> parts)
    {
        var card = new Panel { With = [new BlockShape(Palette.Card, 30, 8).Drawn()] };
        card.Add(parts);
        card.Add(new PromoTicketRenderer().On(Anchor.TopRight, 130, 60));
        Content.Add(card.Sized(height: 700).In(Anchor.FillBottom));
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
