using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>The season is over, and its golden side can be bought once more. It isn't asked again.</summary>
public sealed class SeasonPassGoldLastChanceScreen : UIScreen, IScreenSetup
{
    static readonly Lkey Header = new("UI.SeasonPass.PassLastChance.Header", "One last look");
    static readonly Lkey Desc = new("UI.SeasonPass.PassLastChance.Desc", "Mayor, look what still hangs on the golden side.");
    static readonly Lkey Desc2 = new("UI.SeasonPass.PassLastChance.Desc2", "After this the lanterns go out, and it can't be bought any more.");
    static readonly Lkey Reward = new("UI.Awards", "Rewards:");
    static readonly Lkey Header2 = new("UI.Caption.Congrats", "It's all yours");
    static readonly Lkey Reward2 = new("UI.Caption.YourRewards", "You get:");

    readonly Popup _popup = new("", 1240, 900);
    readonly Label _desc = Lettering.Plain("", 32).Localized(Desc).Centred(), _tip = Lettering.Plain("", 26, Palette.Mocha).Localized(Desc2).Centred(), _rewards = Lettering.Plain("", 30).Centred();
    readonly AwardCards _goldenAwardsList = new();
    ItemStack[] _dropAwards = [];

    public SeasonPassGoldLastChanceScreen()
    {
        BuyButton = new BlockButton(Tone.Honey, radius: 30) { FontSize = 46, IgnoresDoubleClicks = true, Clicked = () => TryBuyGoldenTicket().Forget() };
        TakeButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 46, IgnoresDoubleClicks = true, Clicked = GrabRewards }.Localized(GlobalKeys.Collect);
        _popup.Content.Add(_desc.Around(606, 84, 1100, 44), _rewards.Around(606, 136, 1100, 40), _tip.Around(606, 686, 1100, 40),
            BuyButton.Around(606, 776, 420, 108), TakeButton.Around(606, 776, 420, 108), _goldenAwardsList.Around(606, 412));
        Children = [_popup];
    }

    /// <summary>Costs real money.</summary>
    public BlockButton BuyButton { get; }

    /// <summary>When it is bought, the only way on.</summary>
    public BlockButton TakeButton { get; }

    /// <summary>What the player has bought here. The end of the season gives it.</summary>
    public IReadOnlyList<ItemStack> TakenAwards { get; private set; } = [];

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;

    public Task Setup()
    {
        TakenAwards = [];
        _dropAwards = GetGoldenAwards();
        _goldenAwardsList.Show(_dropAwards);
        BuyButton.Text = Season.data.simpleOffer is { } offer ? IAPManager.Instance.GetProduct(offer)?.LocalizedPriceString ?? "???" : "";
        Show(isBought: false);
        return Task.CompletedTask;
    }

    /// <summary>Only the player's button closes it when there is something to take.</summary>
    public override void OutsideClick()
    {
        if (!TakeButton.Object.Active)
            base.OutsideClick();
    }

    /// <summary>As the player would get them. Perks are over with the season.</summary>
    static ItemStack[] GetGoldenAwards()
    {
        if (Season.HasGoldenPass)
            return [];
        var stages = Season.data.awardsData.awards;
        return Array.Empty<ItemStack>().Add(
            [.. Enumerable.Range(0, Season.lastCompletedStage + 1).Where(stage => !stages[stage].goldenAward.isPerk).Select(stage => Season.GetFinalAward(stages[stage].goldenAward.award, stage, isGolden: true))]);
    }

    async Task TryBuyGoldenTicket()
    {
        if (Season is { HasGoldenPass: false, data.simpleOffer: { } offer })
            await IAPManager.Instance.BuyProductId(new() { id = offer.itemId, location = LocationType.SeasonPass, onSuccess = _ => OnSuccess(offer), onFail = _ => Close(), showRewardWindow = false });
    }

    void OnSuccess(SeasonPassBankOfferPromoData offer)
    {
        AnalyticsEvent.SeasonPassBuyTicket("LastChance", Season.lastCompletedStage, offer.platformPurchaseId, Season.PlayerTimeFromStart).ClientTrack();
        SoundConfig.C.awardsScreenOpen.PlayOnceInUI();
        Show(isBought: true);
        DropSystem.GetPunchTween(_goldenAwardsList.Object, _goldenAwardsList.Object.Scale.X);
    }

    void Show(bool isBought)
    {
        _popup.Closing = isBought ? null : Close;
        _popup.Board.Localized(isBought ? Header2 : Header);
        _rewards.Localized(isBought ? Reward2 : Reward);
        _desc.Object.Active = _tip.Object.Active = BuyButton.Object.Active = !isBought;
        TakeButton.Object.Active = isBought;
    }

    void GrabRewards()
    {
        TakenAwards = _dropAwards;
        Close();
    }
}
