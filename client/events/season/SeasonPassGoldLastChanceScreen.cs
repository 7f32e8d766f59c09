using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>The season is over, and its golden side can be bought once more. It isn't asked again.</summary>
public sealed class SeasonPassGoldLastChanceScreen : UIScreen<PurchaseResult?>, IScreenSetup
{
    const int MostInRow = 6;

    static readonly Lkey Header = "One last look";
    static readonly Lkey Desc = "The golden side would still give you this. After that the lanterns go out.";

    readonly Popup _popup = new("", 1180, 760);
    readonly SimpleList _goldenAwardsList = new() { prefab = () => new AwardCard() { Object = { Scale = new(.72f) } }, With = [new Grid { CellSize = AwardCard.Size * .72f, Gap = new(16), Columns = MostInRow }] };

    public SeasonPassGoldLastChanceScreen()
    {
        _popup.Closing = Close;
        _popup.Board.Localized(Header);
        BuyButton = new BlockButton(Tone.Honey, radius: 30) { FontSize = 46, IgnoresDoubleClicks = true, Clicked = () => TryBuyGoldenTicket().Forget() };
        _popup.Content.Add(Lettering.Plain("", 30).Localized(Desc).Centred().Around(590, 84, 1000, 80), _goldenAwardsList.At(60, 140, 1060, 380), BuyButton.Around(590, 610, 420, 108));
        Children = [_popup];
    }

    /// <summary>Costs real money.</summary>
    public BlockButton BuyButton { get; }

    public Task Setup()
    {
        var season = SeasonPass.InstanceReadonly.progress!;
        _goldenAwardsList.SetData(season.GetLockedAwards().Where(award => award.isGolden && award.index <= season.lastCompletedStage).Select(award => award.stack));
        BuyButton.Object.Active = season.data.simpleOffer != null;
        if (season.data.simpleOffer is { } offer)
            BuyButton.Text = IAPManager.Instance.GetProduct(offer)?.LocalizedPriceString ?? "???";
        return Task.CompletedTask;
    }

    async Task TryBuyGoldenTicket()
    {
        if (SeasonPass.InstanceReadonly.progress is { HasGoldenPass: false, data.simpleOffer: { } offer })
            await IAPManager.Instance.BuyProductId(new() { id = offer.itemId, screen = this, location = LocationType.SeasonPass });
    }
}
