using Corvane.Gui.Shell;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>Offers the golden pass for the last time, after the season has ended.</summary>
[SceneProvider(typeof(SeasonPassSceneProvider))]
public sealed class SeasonPassGoldLastChanceScreen : UIScreen, IScreenSetup
{
    const float Width = 1060;

    /// <summary>The height of the line above the awards, and of the one below them.</summary>
    const float Line = 52;

    static readonly Lkey Header = new("UI.SeasonPass.PassLastChance.Header", "One last look");
    static readonly Lkey Desc = new("UI.SeasonPass.PassLastChance.Desc", "Mayor, look what's still hanging on the golden side.");

    // The lines above and below the awards.
    static readonly Lkey Reward = new("UI.Awards", "Rewards:");
    static readonly Lkey Desc2 = new("UI.SeasonPass.PassLastChance.Desc2", "After this the lanterns go out, and it can't be bought any more.");

    // After the purchase, these replace Header and Desc.
    static readonly Lkey Header2 = new("UI.Caption.Congrats", "It's all yours");
    static readonly Lkey Reward2 = new("UI.Caption.YourRewards", "You get:");

    readonly Label _rewards = Lettering.Plain("", 32).Localized(Reward).Centred();
    readonly Label _tip = Lettering.Plain("", 26, Palette.Mocha).Localized(Desc2).Centred();
    readonly AwardCards _goldenAwardsList = new();
    readonly Panel _content = new();
    readonly GiftPanel _panel;

    /// <summary>The golden awards that the player gets with the pass.</summary>
    ItemStack[] _dropAwards = [];

    public SeasonPassGoldLastChanceScreen()
    {
        _content.Add(
            _rewards.Sized(Width, Line - 10).In(Anchor.Top),
            _goldenAwardsList.In(Anchor.Top),
            _tip.Sized(Width, Line - 10).In(Anchor.Bottom));
        _panel = new("victoria", _content, OnClick);
        Children = [_panel];
    }

    /// <summary>The button that buys the golden pass for real money. Afterwards, it collects the rewards and is the only way to close the screen.</summary>
    public BlockButton Button => _panel.Button;

    public bool IsBought { get; private set; }

    /// <summary>The golden awards that the player has bought, or an empty list. The player receives them with <see cref="SeasonPass.Finish"/>.</summary>
    public IReadOnlyList<ItemStack> TakenAwards { get; private set; } = [];

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;

    public Task Setup()
    {
        TakenAwards = [];
        _dropAwards = GetGoldenAwards();
        _goldenAwardsList.Show(_dropAwards);
        Show(isBought: false);
        return Task.CompletedTask;
    }

    /// <summary>Closes the screen, unless the player has bought the rewards and must still collect them.</summary>
    public override void OutsideClick()
    {
        if (!IsBought)
            base.OutsideClick();
    }

    /// <summary>Returns the golden awards that the player would get. Perks are left out, because they end with the season.</summary>
    static ItemStack[] GetGoldenAwards()
    {
        if (Season.HasGoldenPass)
            return [];
        var stages = Season.data.awardsData.awards;
        // Add merges awards of the same item into one stack.
        return Array.Empty<ItemStack>().Add(
            [.. Enumerable.Range(0, Season.lastCompletedStage + 1)
                .Where(stage => !stages[stage].goldenAward.isPerk)
                .Select(stage => Season.GetFinalAward(stages[stage].goldenAward.award, stage, isGolden: true))]);
    }

    void OnClick()
    {
        if (IsBought)
            GrabRewards();
        else
            TryBuyGoldenTicket().Forget();
    }

    void GrabRewards()
    {
        TakenAwards = _dropAwards;
        Close();
    }

    async Task TryBuyGoldenTicket()
    {
        if (Season is { HasGoldenPass: false, data.simpleOffer: { } offer })
            await IAPManager.Instance.BuyProductId(new()
            {
                id = offer.itemId,
                location = LocationType.SeasonPass,
                onSuccess = _ => OnSuccess(offer),
                // Also if the player has cancelled the purchase. The season then ends without the golden awards.
                onFail = _ => Close(),
                showRewardWindow = false
            });
    }

    void OnSuccess(SeasonPassBankOfferPromoData offer)
    {
        AnalyticsEvent.SeasonPassBuyTicket("LastChance", Season.lastCompletedStage, offer.platformPurchaseId, Season.PlayerTimeFromStart).ClientTrack();
        SoundConfig.C.awardsScreenOpen.PlayOnceInUI();
        Show(isBought: true);
        DropSystem.GetPunchTween(_goldenAwardsList.Object, _goldenAwardsList.Object.Scale.X);
    }

    /// <summary>Shows the offer or, after the purchase, the awards that the player must collect.</summary>
    void Show(bool isBought)
    {
        IsBought = isBought;
        _rewards.Object.Active = _tip.Object.Active = !isBought;
        float line = isBought ? 0 : Line;
        _goldenAwardsList.Rect.Position = new(0, -line);
        var cards = _goldenAwardsList.Rect.Size * _goldenAwardsList.Object.Scale.X;
        _content.Rect.Size = new(MathF.Max(Width, cards.X), cards.Y + 2 * line);
        // The panel adapts to the size of its content, so this must come after it.
        _panel.Show(isBought ? Header2 : Header, isBought ? Reward2 : Desc);
        _panel.Closing = isBought ? null : Close;
        Button.Tone = isBought ? Tone.Leaf : Tone.Honey;
        Button.Localized(isBought ? GlobalKeys.Collect : (LString)GetPrice());
    }

    static string GetPrice() =>
        Season.data.simpleOffer is { } offer ? IAPManager.Instance.GetProduct(offer)?.LocalizedPriceString ?? "???" : "";
}
