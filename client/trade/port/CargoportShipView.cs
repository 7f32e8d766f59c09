using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>A ship in front of the quay. Shows crates for the required items, then the journey's remaining time, and finally crates with the awards.</summary>
public sealed class CargoportShipView : UIComponent, IDataView<CargoportShipView.Data>
{
    public const float CrateWidth = 136;

    /// <summary>The height of the ship above the bottom of the screen, in UI units.</summary>
    const float WaterLine = 344;

    /// <summary>The time in which the last crate closes before the ship leaves, in seconds.</summary>
    const float LoadTime = 1.2f;

    /// <summary>The scale of a ship that the player doesn't have yet.</summary>
    const float OfferedScale = .68f;

    readonly CargoportScreen _screen;
    readonly CargoportSkinGroupShipView _look = new();

    /// <summary>The buoy that keeps the ship's place while it is at sea.</summary>
    readonly UIPrefabView _buoy = new() { IsOnWater = true };

    readonly SimpleList<CargoNeedItemView, CargoportItem> _requiredList;
    readonly SimpleList<CargoRewardItem, CargoRewardItem.Data> _awardList = new(() => new CargoRewardItem());
    readonly VoyageSign _voyageSign;
    readonly TakenAwards _taken = new();
    Phase _phase;

    /// <summary>The creation time of the order that was last reported to analytics. Prevents reporting it again.</summary>
    Timestamp _trackedOrder;

    public CargoportShipView(CargoportScreen screen)
    {
        _screen = screen;
        // The picture bobs up and down inside the ship's rectangle, which sails.
        var picture = new Panel { With = [_look] };
        picture.Bob();
        Ship = new(screen, this) { Children = [picture.In(Anchor.Fill)] };
        _voyageSign = new(screen, this);
        _requiredList = new(() => new CargoNeedItemView { Clicked = ShowTooltip, CountBefore = CountBefore });
        this.Add(
            Ship.Sized(SailingShip.Width, 430).In(Anchor.Bottom, new(0, 0, 0, WaterLine)),
            _buoy.Sized(90, 130).In(Anchor.Bottom, new(0, 0, 0, WaterLine + 60)),
            _requiredList.container.In(Anchor.Fill),
            _awardList.container.In(Anchor.Fill),
            _voyageSign.Sized(0, 112).In(Anchor.Bottom, new(0, 0, 0, CrateRows.Floor)));
        _buoy.Set(new AssetReferenceGameObject { guid = "buoy" });
        _buoy.Bob();
    }

    /// <summary>What the ship is doing. The player sees each change if the screen is open.</summary>
    enum Phase
    {
        /// <summary>The screen has just opened. The next update shows the ship's state without an animation.</summary>
        Unknown,

        /// <summary>At the quay, with the crates that the player must fill. Ships that the player can buy are in this phase, too, without crates.</summary>
        Loading,

        /// <summary>Still at the quay until the last crate has closed, although the journey has begun.</summary>
        Leaving,

        AtSea,

        /// <summary>Back at the quay, with awards.</summary>
        Unloading,
    }

    /// <summary>What a place at the quay shows.</summary>
    /// <param name="ship">The state of the ship. Null for a ship that can be bought, or if no order could be generated.</param>
    /// <param name="cost">The price of a ship that can be bought, otherwise null.</param>
    /// <param name="buyAnimation">Whether the player has just bought the ship.</param>
    public readonly record struct Data(CargoportShip? ship, int shipId, ItemStack[]? cost = null, bool buyAnimation = false)
    {
        public bool NeedToBuy => cost != null;
    }

    /// <summary>The button with which the player pays diamonds to end the journey.</summary>
    public BlockButton SpeedupButton => _voyageSign.SpeedupButton;

    /// <summary>The button with which the player watches a video to end the journey. Hidden if no video is available.</summary>
    public BlockButton SpeedupAdsButton => _voyageSign.SpeedupAdsButton;

    /// <summary>The crates for the items that the ship requires.</summary>
    public IEnumerable<CargoNeedItemView> Required => _requiredList.Elements;

    public IEnumerable<CargoRewardItem> Awards => _awardList.Elements;

    /// <summary>Whether requests are sent for the awards that the player takes. Nothing in the game sets this to false.</summary>
    public bool SwipeCollectEnabled { get; set; } = true;

    public Data data { get; private set; }

    /// <summary>The awards that the player has taken from this ship, but for which no request was sent yet.</summary>
    public IEnumerable<ItemStack> LockedItems => _taken.Next.Select(index => data.ship!.award[index].item);

    public bool HasMarks => _taken.Next.Count > 0;

    /// <summary>Whether the last crate is closing, before the ship leaves.</summary>
    public bool IsLeaving => _phase == Phase.Leaving;

    bool IsAway => _phase is Phase.Leaving or Phase.AtSea;

    /// <summary>Whether the ship is on its journey now. The phase follows at the next update.</summary>
    internal bool IsAtSea => data.ship is { finishTime.IsActive: true };

    internal SailingShip Ship { get; }

    public void SetData(Data data)
    {
        this.data = data;
        if (CargoportScreen.Port is { } port)
            _look.Show(port, data).Forget();
        UpdateView();
        if (data.ship is { RequiredDone: false } ship && ship.generated != _trackedOrder)
        {
            _trackedOrder = ship.generated;
            AnalyticsEvent.ViewCargoOrder(ship).ClientTrack();
        }
    }

    /// <summary>Fits the ship and its crates into a part of the quay.</summary>
    /// <param name="middle">The horizontal centre, in UI units from the left edge of the screen.</param>
    /// <returns>Whether the crates are in two rows.</returns>
    public bool Arrange(float middle, float width)
    {
        Rect.Anchor = Anchor.BottomLeft with { Pivot = new(.5f, 0) };
        Rect.Position = new(middle, 0);
        Rect.Size = new(width, 900);
        Ship.Object.Scale = new(MathF.Min(1, (width - 16) / SailingShip.Width) * (data.NeedToBuy ? OfferedScale : 1));
        bool hasTwoRequiredRows = CrateRows.Arrange([.. Required], width);
        bool hasTwoAwardRows = CrateRows.Arrange([.. Awards], width);
        return hasTwoRequiredRows || hasTwoAwardRows;
    }

    /// <summary>Loads a crate that the pointer was dragged over. If the player lacks the items, the crate only shakes.</summary>
    public async Task LoadSwept(CargoNeedItemView crate)
    {
        int index = _requiredList.IndexOf(crate);
        if (!CanLoad(index))
            return;
        if (Inventory.InstanceReadonly.Enough(data.ship!.required[index].item))
            await SpendRequired(index, useTicket: false);
        else
            crate.Refuse();
    }

    /// <summary>Opens the tooltip for loading a crate. Does nothing if the crate can't be loaded now.</summary>
    void ShowTooltip(CargoNeedItemView crate)
    {
        int index = _requiredList.IndexOf(crate);
        if (!_screen.IsLoading && CanLoad(index))
            _screen.ToolTip.SetAndShow(crate, data.ship!.required[index].item, useTicket => SpendRequired(index, useTicket).Forget());
    }

    bool CanLoad(int index) => data.ship is { finishTime.IsNull: true } ship && !ship.required[index].done;

    async Task SpendRequired(int index, bool useTicket)
    {
        if (_screen.IsLoading || !CanLoad(index))
            return;
        _screen.IsLoading = true;
        try
        {
            var item = data.ship!.required[index].item;
            var cost = useTicket ? ItemStack.Ticket(CargoportConfig.Instance.Ticket, 1) : item;
            if (!await UserGlobal.EnsureEnough([cost], LocationType.Cargo))
                return;
            CoreEventPromoBehaviour.TryDropFakeSheets(CoreEventBehaviour.FillShip.CalculatePoints(1), from: _requiredList.GetElement(index));
            await new Cargoport.AddItemsRequest { shipId = data.shipId, itemIndex = index, useTicket = useTicket };
            DropSystem.Drop(
                [ItemStack.Experience(Cargoport.GetExperience(item))], _requiredList.GetElement(index).Rect.ScreenAt(.5f, 1), _screen, skipWaiting: true);
            // After the last crate, the ship's horn is played instead, when the ship leaves.
            if (!IsAtSea)
                SoundConfig.C.cargoportFillContainerEvent.PlayOnceInUI();
        }
        finally
        {
            _screen.IsLoading = false;
        }
    }

    /// <summary>Takes an award from the ship, if there is enough space in the barn.</summary>
    public async Task Take(CargoRewardItem reward)
    {
        if (CanCollect(reward.Reward.SlotId) && await UserGlobal.EnsureEnoughStorageSpace(_screen.LockedItems.Append(reward.Reward.Stack), LocationType.Cargo))
            Mark(reward);
    }

    public bool CanCollect(int index) => data.ship is { IsFinish: true } ship && !_screen.IsLoading && !_taken.Contains(index) && !ship.award[index].done;

    /// <summary>Shows an award flying to its counter. The request that collects it is sent later, for several awards at once.</summary>
    public void Mark(CargoRewardItem reward)
    {
        var stack = reward.Reward.Stack;
        _taken.Add(reward.Reward.SlotId, stack);
        DropSystem.Drop([stack], reward.Rect.ScreenAt(.5f, .6f), _screen, skipWaiting: true);
        CoreEventPromoBehaviour.TryDropFakeSheets(CoreEventBehaviour.ReceiveShip.CalculatePoints(1), from: reward);
        reward.Hide();
    }

    /// <summary>Returns the awards that were taken since the last call, for the next request. Null if there are none, or if they can't be sent yet.</summary>
    public Cargoport.ShipAwardData? GetItemsToCollect()
    {
        if (!HasMarks || !SwipeCollectEnabled || _screen.IsLoading || data.ship is not { IsFinish: true })
            return null;
        return new() { shipId = data.shipId, items = _taken.BeginRequest() };
    }

    /// <summary>Makes the counters show the state of the profile again.</summary>
    /// <remarks>Must be called after the request with the awards from <see cref="GetItemsToCollect"/>, even if it failed.</remarks>
    public void EndCollect() => _taken.EndRequest();

    protected override void OnEnable()
    {
        _phase = Phase.Unknown;
        OwnWhileEnabled(VornSchedule.EachSecond(Tick));
    }

    /// <summary>Forgets awards for which no request was sent. Usually there are none, because the screen sends one when it closes.</summary>
    protected override void OnDisable() => _taken.ForgetNext();

    /// <summary>Returns how many pieces of the same item the crates before this one still need.</summary>
    int CountBefore(CargoNeedItemView crate)
    {
        var required = data.ship!.required;
        int index = _requiredList.IndexOf(crate);
        return required.Take(index).Where(slot => !slot.done && slot.item.itemId == required[index].item.itemId).Sum(slot => slot.item.amount);
    }

    void UpdateView()
    {
        var before = _phase;
        _phase = GetPhase();
        _requiredList.SetData(_phase is Phase.Loading or Phase.Leaving ? data.ship?.required ?? [] : []);
        _awardList.SetData(_phase == Phase.Unloading ? data.ship!.award.Select(GetReward) : []);
        // The player has collected the last award, and the ship has a new order.
        if (before == Phase.Unloading && data.ship is { RequiredDone: false })
            SoundConfig.C.cargoportNewOrderRecipeEvent.PlayOnceInUI();
        if (before == Phase.Unknown)
            Stay();
        else if (_phase == Phase.Leaving && before != Phase.Leaving)
            Leave().Forget();
        else if (before is Phase.Leaving or Phase.AtSea && !IsAway)
            Return();
        Tick();
    }

    Phase GetPhase()
    {
        if (IsAtSea)
            return _phase is Phase.Unknown or Phase.AtSea ? Phase.AtSea : Phase.Leaving;
        return data.ship is { IsFinish: true } ? Phase.Unloading : Phase.Loading;
    }

    CargoRewardItem.Data GetReward(CargoportItem slot, int index) =>
        new(slot.done || _taken.Contains(index) ? slot.item.WithAmount(0) : slot.item, index, this);

    /// <summary>Shows the ship in front of the quay or at sea, without an animation.</summary>
    void Stay()
    {
        Ship.Stay(IsAway);
        _voyageSign.Object.Active = IsAway;
        _buoy.Object.Active = IsAway;
    }

    void Return()
    {
        _voyageSign.Object.Active = false;
        _buoy.Object.Active = false;
        Ship.Return();
    }

    /// <summary>Waits until the last crate has closed, then shows the ship leaving.</summary>
    async Task Leave()
    {
        await Wait.RealSeconds(LoadTime);
        // If the screen was closed and opened again in the meantime, it already shows the ship at sea.
        if (_phase != Phase.Leaving)
            return;
        _phase = Phase.AtSea;
        SoundConfig.C.cargoportStartRecipeEvent.PlayOnceInUI();
        _screen.ShowWords();
        _requiredList.Clear();
        _voyageSign.Object.Active = true;
        _voyageSign.Pop();
        Ship.Leave(() =>
        {
            _buoy.Object.Active = true;
            _buoy.Pop();
        });
    }

    void Tick()
    {
        if (!IsAway)
            return;
        if (IsAtSea)
            _voyageSign.Tick();
        else
            _screen.Refresh();
    }
}
