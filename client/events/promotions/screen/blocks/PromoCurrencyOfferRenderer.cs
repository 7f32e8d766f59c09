using Corvane.Events;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>Shows a picture of the currency that an offer contains, and its amount.</summary>
public sealed class PromoCurrencyOfferRenderer : PromoBlockRenderer
{
    const float PileScale = 2.1f;

    readonly Panel _pile = new() { Rect = { Position = new(0, 40) }, Object = { Scale = new(PileScale) } };
    readonly Image _awardImage = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(400), Position = new(0, 40) } };
    readonly Label _count = Lettering.Outlined("", 96, Tone.Honey.Ink);

    public PromoCurrencyOfferRenderer() => Children = [_pile, _awardImage, _count.On(Anchor.Bottom)];

    protected override void Show(PromoView.Data data)
    {
        if (data.promo is not IPromoCurrencyOfferProvider { AwardCurrency: { exists: true } award } provider)
            return;
        var picture = provider.AwardImage.IsNull() ? null : data.assets?.Get<Sprite>(provider.AwardImage);
        _awardImage.Show(picture);
        _pile.Object.DestroyChildren();
        // An offer without its own picture shows a pile of coins or diamonds, like the bank.
        if (picture == null)
            _pile.Add(new CurrencyPile(award.currencyType, GetRank(award)));
        _count.Text = $"{award.amount:N0}";
        _count.WithOutline(award.currencyType == CurrencyType.Cash ? Tone.Plum.Ink : Tone.Honey.Ink);
    }

    /// <summary>Returns how many packages in the bank contain less than this award. It decides the size of the pile.</summary>
    static int GetRank(ItemStack award) => BankData.Instance.GetPackages(award.currencyType == CurrencyType.Cash ? BankType.Cash : BankType.Money)
        .Count(package => package.Rewards.Sum(reward => reward.amount) < award.amount);
}
