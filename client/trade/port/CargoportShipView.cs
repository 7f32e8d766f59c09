using Corvane.Services;

namespace Corvane.Gui.Trade;

/// <summary>A ship on the port's screen. Shows crates for the required items, then the journey's remaining time, and finally crates with the awards.</summary>
/// <remarks>This part contains the phases of a ship. The others contain loading the required items and unloading the awards.</remarks>
public sealed partial class CargoportShipView : UIComponent, IDataView<CargoportShipView.Data>
{
    public const float CrateWidth = 136;

    /// <summary>The height of the ship above the bottom of the screen, and the height of the whole view, in UI units.</summary>
    const float WaterLine = 344, Height = 900;

    readonly CargoportScreen _screen;
    readonly CargoportSkinGroupShipView _look = new();
    readonly VoyageSign _voyageSign;

    /// <summary>What the player sees. Only <see cref="Show"/> changes the phase, and <see cref="OnEnable"/> resets it.</summary>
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
            Ship.Buoy.Sized(90, 130).In(Anchor.Bottom, new(0, 0, 0, WaterLine + 60)),
            _requiredList.container.In(Anchor.Fill),
            _awardList.container.In(Anchor.Fill),
            _voyageSign.Sized(0, 112).In(Anchor.Bottom, new(0, 0, 0, CrateRows.Floor)));
    }

    /// <summary>A ship is loaded, leaves when its last crate has closed, sails, and is unloaded. When the screen opens, the phase is unknown.</summary>
    enum Phase { Unknown, Loading, Leaving, AtSea, Unloading }

    /// <summary>What a place at the quay shows.</summary>
    /// <param name="ship">The state of the ship. Null for a ship that the player doesn't have yet, or if no order could be generated.</param>
    /// <param name="cost">The price of a ship that the player doesn't have yet, otherwise null.</param>
    /// <param name="buyAnimation">Whether the player has just bought the ship.</param>
    public readonly record struct Data(CargoportShip? ship, int shipId, ItemStack[]? cost = null, bool buyAnimation = false)
    {
        public bool NeedToBuy => cost != null;
    }

    /// <summary>The button with which the player pays diamonds to end the journey.</summary>
    public BlockButton SpeedupButton => _voyageSign.SpeedupButton;

    /// <summary>The button with which the player watches a video to end the journey. Hidden if no video is available.</summary>
    public BlockButton SpeedupAdsButton => _voyageSign.SpeedupAdsButton;

    public Data data { get; private set; }

    /// <summary>Whether the last crate is closing, before the ship leaves.</summary>
    public bool IsLeaving => _phase == Phase.Leaving;

    /// <summary>Whether the ship is on a journey according to the profile. The player may still see it at the quay, while it is leaving.</summary>
    internal bool HasJourney => data.ship is { finishTime.IsActive: true };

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
        this.Sized(width, Height).OnFloor(middle);
        // A ship that the player doesn't have yet is smaller.
        Ship.Object.Scale = new(MathF.Min(1, (width - 16) / SailingShip.Width) * (data.NeedToBuy ? .68f : 1));
        bool hasTwoRequiredRows = CrateRows.Arrange([.. Required], width);
        bool hasTwoAwardRows = CrateRows.Arrange([.. Awards], width);
        return hasTwoRequiredRows || hasTwoAwardRows;
    }

    protected override void OnEnable()
    {
        _phase = Phase.Unknown;
        OwnWhileEnabled(VornSchedule.EachSecond(Tick));
    }

    /// <summary>Shows the phase that follows from the profile. When a journey has begun, the ship is still leaving at first.</summary>
    void UpdateView()
    {
        if (HasJourney)
            Show(_phase is Phase.Unknown or Phase.AtSea ? Phase.AtSea : Phase.Leaving);
        else
            Show(data.ship is { IsFinish: true } ? Phase.Unloading : Phase.Loading);
        Tick();
    }

    void Show(Phase phase)
    {
        var before = _phase;
        _phase = phase;
        _requiredList.SetData(phase is Phase.Loading or Phase.Leaving ? data.ship?.required ?? [] : []);
        ShowAwards(phase == Phase.Unloading ? data.ship!.award : []);
        _voyageSign.Object.Active = phase == Phase.AtSea;
        // Changes that aren't listed, for example from loading to unloading, need no animation.
        switch (before, phase)
        {
            case (Phase.Unknown, _):
                Ship.Stay(isAtSea: phase == Phase.AtSea);
                break;
            case (Phase.Loading or Phase.Unloading, Phase.Leaving):
                LeaveAfterLastCrate().Forget();
                break;
            case (Phase.Leaving, Phase.AtSea):
                SoundConfig.C.cargoportStartRecipeEvent.PlayOnceInUI();
                _screen.ShowWords();
                _voyageSign.Pop();
                Ship.Leave();
                break;
            case (Phase.Leaving or Phase.AtSea, Phase.Loading or Phase.Unloading):
                Ship.Return();
                break;
            // The player has taken the last award, and the ship has a new order.
            case (Phase.Unloading, Phase.Loading) when data.ship is { RequiredDone: false }:
                SoundConfig.C.cargoportNewOrderRecipeEvent.PlayOnceInUI();
                break;
        }
    }

    /// <summary>Waits until the last crate has closed, then lets the ship sail away.</summary>
    async Task LeaveAfterLastCrate()
    {
        await Wait.RealSeconds(1.2f);
        // If the screen was closed and opened again in the meantime, it already shows the ship at sea.
        if (_phase == Phase.Leaving)
            Show(Phase.AtSea);
    }

    /// <summary>Updates the remaining time of a journey. Called every second.</summary>
    void Tick()
    {
        if (_phase is not (Phase.Leaving or Phase.AtSea))
            return;
        if (HasJourney)
            _voyageSign.Tick();
        else
            // The journey has just ended. This updates all ships.
            _screen.Refresh();
    }
}
