using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>Gives an item for watching a rewarded video. If no video can be shown at the moment, the player gets the item without one.</summary>
public sealed class ItemAdvertisementUIView : BaseItemUIState
{
    static readonly Lkey<int> CountPerDay = "Up to [0] times a day";

    readonly Bar _bar = new(Tone.Honey, 36);
    readonly DisplayTimer _timer;
    readonly MessageTooltip _tooltip = new();
    Data _data = null!;

    public ItemAdvertisementUIView(string? foodFor) : base(Tone.Leaf, foodFor)
    {
        BuyButton.Glyph = "play";
        BuyButton.Localized(GlobalKeys.Free);
        _timer = new() { progressBar = new(_bar, ProgressBarFormat.Timer), onTimer = UpdateData };
        var help = new RoundButton(Tone.Sky, "help", 22);
        help.Clicked = () => _tooltip.Show(help.Rect, Description[AdvData.GetRewardData()?.countPerDay ?? 0]);
        _timer.Add(_bar.In(Anchor.Fill));
        this.Add(_timer.Sized(228, 36).On(Anchor.Top, y: 270), help.On(Anchor.TopRight, 34, 32), _tooltip);
    }

    AdvertisementData AdvData => _data.lifeShop.advertisementData!;

    /// <summary>The help text, in which the maximum number of videos per day is inserted. Offers without their own text have a common one.</summary>
    Lkey<int> Description => AdvData.description.EmptyKey ? CountPerDay : Lkey<int>.FromILkey(AdvData.description);

    public override void SetData(LifeUIStateData data)
    {
        _data = (Data)data;
        IconArea.Show(AdvData.icon.GetSprite());
        UpdateData();
    }

    protected override async Task OnBuyLifeClick()
    {
        // IsAvailable says whether the player may get the reward now. CanShow says whether there is a video, too.
        if (!Advertisement.InstanceReadonly.IsAvailable(AdvData))
            return;
        var rewards = AdvData.CanShow()
            ? await IronSourceHandler.Instance.Watch(AdvData, _data.RewardParams)
            : await IronSourceHandler.TakeReward(AdvData, adsSkipped: true, _data.RewardParams);
        if (rewards == null)
            return;
        await ShowRewards(rewards);
        // The shop stays open, because the player can get more.
        _data.Screen.SetResult(new(error: null, rewards));
        if (!IsDestroyed)
            UpdateData();
    }

    /// <summary>Updates the button and the number of items for one video. After each video, the button is disabled for a while.</summary>
    void UpdateData()
    {
        Count = AdvData.GetRewardData()?.Rewards.FirstOrDefault().amount ?? 0;
        // The pause after a video. Null if it is over, or if the player hasn't watched any videos yet.
        var pause = Advertisement.InstanceReadonly.GetProgress(AdvData) is { IsAvailable: false } progress ? progress : null;
        CanBuy = pause == null;
        _timer.Object.Active = pause != null;
        if (pause != null)
            _timer.range = new(pause.lastShowTime, pause.NextAvailableTime);
    }

    public sealed record Data(ItemShopScreen Screen, ItemShopData lifeShop) : LifeUIStateData(Screen)
    {
        public override ItemUIStateType StateType => ItemUIStateType.Ads;

        public override bool CanShowState => lifeShop.advertisementData.CanGetReward();

        /// <summary>Additional data that the server needs to give the reward.</summary>
        public AnyObjectWrapper RewardParams { get; init; }

        public override BaseItemUIState CreateView(string? foodFor) => new ItemAdvertisementUIView(foodFor);
    }
}
