using Corvane.Events;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>Shows a picture of the currency that an offer contains, and its amount.</summary>
public sealed class PromoCurrencyOfferRenderer : PromoBlockRenderer
{
    const float PictureY = 40;

    /// <summary>The pile of coins or diamonds for offers without a picture. Enlarged, because it is drawn for the small cards of the bank.</summary>
    readonly Panel _pile = new() { Object = { Scale = new(2.1f) } };
    readonly Image _awardImage = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _count = Lettering.Outlined("", 96, Tone.Honey.Ink);

    public PromoCurrencyOfferRenderer() =>
        Children = [_pile.On(Anchor.Center, y: PictureY), _awardImage.Sized(400, 400).On(Anchor.Center, y: PictureY), _count.On(Anchor.Bottom)];

    protected override void Show(PromoView.Data data)
    {
        // If the offer ends while its page is opening, it has no currency any more, and the page closes again.
        if (data.promo is not IPromoCurrencyOfferProvider { AwardCurrency: { exists: true } award } provider)
            return;
        bool isDiamonds = award.currencyType == CurrencyType.Cash;
        var picture = provider.AwardImage.IsNull() ? null : data.assets?.Get<Sprite>(provider.AwardImage);
        _awardImage.Show(picture);
        _pile.Object.DestroyChildren();
        if (picture == null)
            _pile.Add(new CurrencyPile(award.currencyType, rank: CountSmallerPackages(isDiamonds ? BankType.Cash : BankType.Money, award.amount)));
        _count.Text = $"{award.amount:N0}";
        _count.WithOutline(isDiamonds ? Tone.Plum.Ink : Tone.Honey.Ink);
    }

    /// <summary>Returns how many packages of the bank contain less of the currency than the offer. The more there are, the larger the pile.</summary>
    static int CountSmallerPackages(BankType bank, int amount) =>
        BankData.Instance.GetPackages(bank).Count(package => package.Rewards.Sum(reward => reward.amount) < amount);
}
