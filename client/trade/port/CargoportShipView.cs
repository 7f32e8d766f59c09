using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Spending;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>A ship in front of the quay. Shows crates for the required items, then the journey's remaining time, and finally crates with the awards.</summary>
public sealed class CargoportShipView : UIComponent, IDataView<CargoportShipView.Data>
{
    public const float CrateWidth = 136;

    /// <summary>The height of the ship above the bottom of the screen, in UI units.</summary>
    const float WaterLine = 344;

    /// <summary>The time in which a ship enters or leaves the screen, and the pause before it leaves, in which its last crate closes. In seconds.</summary>
    const float SailTime = 3, LoadTime = 1.2f;

    /// <summary>How much further away from the quay a ship is while it passes another one, in UI units.</summary>
    const float PassingDistance = 70;

    /// <summary>The scale of a ship that the player doesn't have yet.</summary>
    const float OfferedScale = .68f;

    /// <summary>The width of a ship, and how far it moves beyond the edge of the screen, in UI units.</summary>
    const float ShipWidth = 560, OffScreen = 400;

    readonly CargoportScreen _screen;

    /// <summary>The picture of the ship. The outer panel sails, while the inner one bobs up and down.</summary>
    readonly Panel _berth = new(), _ship;
    readonly CargoportSkinGroupShipView _look = new();

    /// <summary>The buoy that keeps the ship's place while it is at sea.</summary>
    readonly UIPrefabView _buoy = new() { IsOnWater = true };

    readonly SimpleList<CargoNeedItemView, CargoportItem> _requiredList;
    readonly SimpleList<CargoRewardItem, CargoRewardItem.Data> _awardList = new(() => new CargoRewardItem());
    readonly Bar _time = new(Tone.Sky);

    /// <summary>The remaining time of the journey, with the buttons that end it.</summary>
    readonly Row _voyageSign = new()
    {
        Gap = 12,
        Align = new(.5f),
        Padding = new(16, 0, 16, 8),
        FitsWidth = true,
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8) }]
    };

    readonly TakenAwards _taken = new();
    Tween? _sailing;

    LastSeen _lastSeen;

    /// <summary>Whether the ship has returned and isn't completely unloaded.</summary>
    bool _isUnloading;

    /// <summary>The creation time of the order that was last reported to analytics. Prevents reporting it again.</summary>
    Timestamp _trackedOrder;

    public CargoportShipView(CargoportScreen screen)
    {
        _screen = screen;
        _ship = new() { With = [_look] };
        _requiredList = new(() => new CargoNeedItemView { Clicked = ShowTooltip, CountBefore = CountBefore });
        SpeedupButton.Clicked = () => Speedup().Forget();
        SpeedupAdsButton.Clicked = () => SpeedupByVideo().Forget();
        _voyageSign.Add(_time.Sized(150, 42), SpeedupButton.Sized(164, 72), SpeedupAdsButton.Sized(84, 72));
        _berth.Add(_ship.In(Anchor.Fill));
        this.Add(
            _berth.Sized(ShipWidth, 430).In(Anchor.Bottom, new(0, 0, 0, WaterLine)),
            _buoy.Sized(90, 130).In(Anchor.Bottom, new(0, 0, 0, WaterLine + 60)),
            _requiredList.container.In(Anchor.Fill),
            _awardList.container.In(Anchor.Fill),
            _voyageSign.Sized(0, 112).In(Anchor.Bottom, new(0, 0, 0, CrateRows.Floor)));
        _buoy.Set(new AssetReferenceGameObject { guid = "buoy" });
        _ship.Bob();
        _buoy.Bob();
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
    public BlockButton SpeedupButton { get; } = new(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", FontSize = 30 };

    /// <summary>The button with which the player watches a video to end the journey. Hidden if no video is available.</summary>
    public BlockButton SpeedupAdsButton { get; } = new(Tone.Leaf, radius: 20) { Glyph = "play", FontSize = 30 };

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
    public bool IsLeaving { get; private set; }

    bool IsAtSea => data.ship is { finishTime.IsActive: true };

    int SpeedupCost => SharedUtils.GetSpeedupCashCost(data.ship!.finishTime);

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
        _berth.Object.Scale = new(MathF.Min(1, (width - 16) / ShipWidth) * (data.NeedToBuy ? OfferedScale : 1));
        bool hasTwoRequiredRows = CrateRows.Arrange([.. Required], width);
        bool hasTwoAwardRows = CrateRows.Arrange([.. Awards], width);
        return hasTwoRequiredRows || hasTwoAwardRows;
    }

    /// <summary>Opens the tooltip for loading a crate. Does nothing if the crate can't be loaded now.</summary>
    void ShowTooltip(CargoNeedItemView crate)
    {
        int index = _requiredList.IndexOf(crate);
        if (!_screen.IsLoading && CanLoad(index))
            _screen.ToolTip.SetAndShow(crate, data.ship!.required[index].item, useTicket => SpendRequired(index, useTicket).Forget());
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
        _lastSeen = LastSeen.Never;
        _isUnloading = false;
        IsLeaving = false;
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

    bool CanLoad(int index) => data.ship is { finishTime.IsNull: true } ship && !ship.required[index].done;

    void UpdateView()
    {
        bool isAtSea = IsAtSea, hasReturned = data.ship is { IsFinish: true };
        // The crates stay visible until the last one has closed.
        bool isLeaving = isAtSea && _lastSeen == LastSeen.Home || IsLeaving;
        _requiredList.SetData(data.ship == null || hasReturned || isAtSea && !isLeaving ? [] : data.ship.required);
        _awardList.SetData(!hasReturned
            ? []
            : data.ship!.award.Select((slot, index) =>
                new CargoRewardItem.Data(slot.done || _taken.Contains(index) ? slot.item.WithAmount(0) : slot.item, index, this)));
        // The player has collected the last award, and the ship has a new order.
        if (_isUnloading && data.ship is { RequiredDone: false })
            SoundConfig.C.cargoportNewOrderRecipeEvent.PlayOnceInUI();
        _isUnloading = hasReturned;
        var before = _lastSeen;
        _lastSeen = isAtSea ? LastSeen.Away : LastSeen.Home;
        if (before == LastSeen.Never)
            Stay(isAtSea);
        else if (before != _lastSeen)
            Sail(isAtSea).Forget();
        Tick();
    }

    /// <summary>Shows the ship in front of the quay or at sea, without an animation.</summary>
    void Stay(bool isAtSea)
    {
        _sailing?.Kill();
        _berth.Object.Active = !isAtSea;
        _berth.Rect.Shift = default;
        _voyageSign.Object.Active = isAtSea;
        _buoy.Object.Active = isAtSea;
    }

    /// <summary>Moves the ship out of the screen to the left, or back to its place from the right.</summary>
    async Task Sail(bool isAtSea)
    {
        _sailing?.Kill();
        _voyageSign.Object.Active = false;
        _buoy.Object.Active = false;
        _berth.Object.Active = true;
        if (!isAtSea)
        {
            IsLeaving = false;
            _sailing = Move(_screen.Rect.Width - Rect.Position.X + OffScreen, 0, Ease.OutQuad);
            return;
        }
        // Waits until the last crate has closed. The ship may return meanwhile, if the player pays for that.
        IsLeaving = true;
        await Wait.RealSeconds(LoadTime);
        if (!IsLeaving)
            return;
        IsLeaving = false;
        SoundConfig.C.cargoportStartRecipeEvent.PlayOnceInUI();
        _screen.ShowWords();
        _requiredList.Clear();
        _voyageSign.Object.Active = true;
        _voyageSign.Pop();
        _sailing = Move(0, -Rect.Position.X - OffScreen, Ease.InQuad).OnEnd(isOut =>
        {
            if (!isOut)
                return;
            _berth.Object.Active = false;
            _buoy.Object.Active = true;
            _buoy.Pop();
        });
    }

    /// <summary>Moves the ship horizontally, behind all other ships.</summary>
    Tween Move(float from, float to, Ease ease)
    {
        Object.SiblingIndex = 0;
        return this.Animate(from, to, SailTime, x => _berth.Rect.Shift = new(x, PassingDistance * GetNearness(x)), ease).InRealTime();
    }

    /// <summary>Returns how close the ship is to the nearest other ship, from 0 (enough space between them) to 1 (passing each other).</summary>
    /// <param name="shift">The horizontal distance of the ship from its usual position, in UI units.</param>
    float GetNearness(float shift)
    {
        float most = 0;
        foreach (var other in _screen.Ships)
            if (other != this && other._berth.Object.Active)
            {
                float apart = MathF.Abs(Rect.Position.X + shift - other.Rect.Position.X - other._berth.Rect.Shift.X) / Rect.Size.X;
                most = MathF.Max(most, MathUtils.SmoothStep(Math.Clamp((1 - apart) / .5f, 0, 1)));
            }
        return most;
    }

    void Tick()
    {
        if (_lastSeen != LastSeen.Away)
            return;
        if (!IsAtSea)
        {
            _screen.Refresh();
            return;
        }
        var left = data.ship!.finishTime.TimeLeft;
        _time.Text = left.GetFormatter().Countdown;
        _time.Value = 1 - left.value / (float)CargoportConfig.Instance.GetRoundTime(Inventory.InstanceReadonly.level).maxTime.value;
        int cost = SpeedupCost;
        SpeedupButton.ShowSpeedupCost(cost);
        SpeedupAdsButton.Object.Active = cost > 0 && _screen.IsSpeedupAdsAvailable;
    }

    /// <summary>Lets the player pay diamonds to end the journey. A double click pays only once, and doesn't hit the crates that replace the button.</summary>
    Task Speedup() => _screen.PayOnce(async () =>
    {
        if (!IsAtSea)
            return false;
        int cash = SpeedupCost;
        if (!await UserGlobal.SendRequestIfEnough(
            cash, new Cargoport.SpeedupShipRequest { shipId = data.shipId, cash = cash }, LocationType.Cargo, data.ship!.finishTime))
            return false;
        SoundConfig.C.cargoportFinishRecipeEvent.PlayOnceInUI();
        return true;
    });

    async Task SpeedupByVideo()
    {
        if (_screen.Locked || !IsAtSea || SpeedupCost == 0)
            return;
        using var busy = _screen.Lock();
        if (await IronSourceHandler.Instance.Watch(CargoportConfig.Instance.speedupAdvertisementData, new(data.shipId)) != null)
            SoundConfig.C.cargoportFinishRecipeEvent.PlayOnceInUI();
    }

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
}
