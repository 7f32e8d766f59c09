using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>A badge that says why an offer is good, such as its discount.</summary>
public sealed class PromoTicket : UIComponent
{
    const float MinWidth = 158;

    readonly Label _text = Lettering.Outlined("", 44, Tone.Berry.Ink);

    public PromoTicket()
    {
        Rect.Size = new(MinWidth, 80);
        Object.Angles = new(0, 0, -8);
        With = [new ShapeImage { Shape = new BlockShape(Tone.Berry, 22, 7), TakesPointers = false }];
        Children = [_text.On(Anchor.Center, y: 4)];
    }

    /// <summary>Shows the badge of an offer, or hides it if the type is <see cref="PromoTicketType.None"/>.</summary>
    /// <param name="value">The number in the text, such as the discount in percent. Ignored for texts without a number.</param>
    public void SetTicket(PromoTicketType type, int value)
    {
        Object.Active = type != PromoTicketType.None;
        _text.Localized(GlobalKeys.PromoTicket[type]![value]);
        // Long texts widen the badge.
        Rect.Size = Rect.Size with { X = MathF.Max(MinWidth, _text.Measure().X + 36) };
    }
}

/// <summary>Shows the <see cref="PromoTicket"/> of an offer, if it has one.</summary>
public sealed class PromoTicketRenderer : PromoBlockRenderer
{
    readonly PromoTicket _ticket = new();

    public PromoTicketRenderer() => Children = [_ticket];

    protected override void Show(PromoView.Data data)
    {
        var provider = data.promo as IPromoTicketProvider;
        _ticket.SetTicket(provider?.TicketType ?? PromoTicketType.None, provider?.TicketDiscount ?? 0);
    }
}
