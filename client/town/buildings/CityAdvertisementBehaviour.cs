using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Services;

namespace Corvane.Town;

/// <summary>An advertisement board, which gives a reward for watching a video. If no video is available, the player gets the reward without one.</summary>
public sealed class CityAdvertisementBehaviour : CitySlotBehaviour<CityAdvertisementSlotData, CityAdvertisementInstanceData, PlayerCitySlotAdvertisement>
{
    static readonly Lkey<int> RequiredLevel = "From level [0] on, this board gives presents for watching a video.";

    /// <summary>Calls <see cref="Refresh"/> when the next reward is available.</summary>
    Timer? _delay;

    AdvertisementEntityTooltip? _tooltip;

    enum BoardState
    {
        /// <summary>The player's level is too low. The board stands there already, and a click on it explains when it gives rewards.</summary>
        Locked,

        /// <summary>The next reward isn't available yet. Until then, the board is empty.</summary>
        Waiting,

        Available,
    }

    public bool IsAvailable => Advertisement.InstanceReadonly.IsAvailable(Data);

    AdvertisementData Data => slotData.data;

    bool IsEnabled => IronSourceHandler.IsEnabled && Data.IsEnabled;

    BoardState State => Inventory.InstanceReadonly.level < Data.minLevel ? BoardState.Locked : IsAvailable ? BoardState.Available : BoardState.Waiting;

    /// <summary>Returns the board, or an empty one while the player waits for the next reward. Null if the district is locked.</summary>
    public override AssetReferenceGameObject? GetView()
    {
        if (!District.Unlocked)
            return null;
        bool isEmpty = !IsEnabled || State == BoardState.Waiting;
        return isEmpty ? slotData.emptyView : slotData.mainView;
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(EventManager.Instance.AddHandler<AchievedLevel>(_ => Refresh()));
        // This also calls Refresh at once.
        OwnWhileSpawned(Advertisement.Follow(Refresh));
        OwnWhileSpawned(() => _delay?.Stop());
    }

    protected override async Task OnTapSlot()
    {
        var state = State;
        if (state == BoardState.Locked)
        {
            IronSourceHandler.SendAdsViewWindowEvent(Data, AdvResultType.LowLevel);
            await MessageBoxPopup.ShowOk(RequiredLevel[Data.minLevel], GlobalKeys.Ok);
        }
        else if (state == BoardState.Available)
        {
            // Without a video, the player gets the reward immediately.
            var rewards = Data.CanShow() ? await IronSourceHandler.Instance.Watch(Data) : await IronSourceHandler.TakeReward(Data, adsSkipped: true);
            if (rewards != null && !IsDestroyed)
                DropSystem.Drop(rewards, Object.WorldPosition);
        }
    }

    /// <summary>Updates the board and its tooltip now, and again when the next reward is available.</summary>
    void Refresh()
    {
        _delay?.Stop();
        // Unlike a board without a reward, a disabled one is removed completely, so the player can't click it.
        if (!IsEnabled || GetView() is not { } view || view.IsNull())
        {
            ClearView();
            HideTooltip();
            return;
        }
        ReplaceView(view.guid).Forget();
        var state = State;
        if (state == BoardState.Available)
            ShowTooltip();
        else
            HideTooltip();
        if (state == BoardState.Waiting && Advertisement.InstanceReadonly.GetProgress(Data) is { } progress)
            _delay = Timer.SetTimeout(Refresh, progress.NextAvailableTime);
    }

    void ShowTooltip()
    {
        if (_tooltip.Alive() != null)
            return;
        _tooltip = AddTooltip(new AdvertisementEntityTooltip());
        _tooltip.Show(this, Data).Forget();
        // The log distinguishes this board (CHEST) from the offer on the main screen (HUD).
        Log.Info("AdsPlacementShown: CHEST");
        AnalyticsEvent.AdsPlacementShown(Data).ClientTrack();
    }

    void HideTooltip() => Utils.Take(ref _tooltip).Alive()?.Close();
}
