using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>A badge that says why an offer is good, such as its discount.</summary>
public sealed class PromoTicket : UIComponent
{
    const float Width = 158, FontSize = 44;

    readonly Label _text = Lettering.Outlined("", FontSize, Tone.Berry.Ink);

    public PromoTicket()
    {
        _text.Rect.Position = new(0, 4);
        Rect.Size = new(Width, 80);
        Object.Angles = new(0, 0, -8);
        With = [new ShapeImage { Shape = new BlockShape(Tone.Berry, 22, 7), TakesPointers = false }];
        Children = [_text];
    }

    public void SetTicket(PromoTicketType type, int value)
    {
        Object.Active = type != PromoTicketType.None;
        _text.Localized(GlobalKeys.PromoTicket[type]?[value]);
        // Long texts widen the badge.
        Rect.Size = Rect.Size with { X = MathF.Max(Width, _text.Measure().X + 36) };
    }
}

/// <inheritdoc cref="PromoTicket"/>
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
