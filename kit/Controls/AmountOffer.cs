namespace Corvane.Kit;

/// <summary>An amount of something that the player can buy or earn, and the button to get it.</summary>
public sealed class AmountOffer : UIComponent
{
    readonly Amount _amount;

    /// <param name="item">The name of the icon beside the amount.</param>
    /// <param name="icon">The name of the icon on the button, such as that of the currency.</param>
    public AmountOffer(string item, Tone tone, string icon)
    {
        _amount = new(item, "", 36);
        Button = new(tone, radius: 22) { Icon = icon, FontSize = 34, Rect = { Size = new(180, 76) } };
        With = [new Row { Gap = 22, Align = new(.5f) }];
        Children = [_amount, Button];
    }

    public BlockButton Button { get; }

    public int Count { set => _amount.Text = $"+{value}"; }

    public void Show((int Count, int Price) offer)
    {
        Count = offer.Count;
        Button.Price = $"{offer.Price}";
    }
}
