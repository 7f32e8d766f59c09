namespace Corvane.Gui.Trade;

/// <summary>A place on the pier's screen: one of the player's planes, the next plane to buy, or only a buoy. Below it is a <see cref="PlaneSign"/>.</summary>
public sealed class HydroplanePierView : UIComponent, IDataView<HydroplanePierView.Data>
{
    /// <summary>The height of the whole place, of a plane, and of the water's edge above the bottom of the screen, in UI units.</summary>
    const float Height = 520, PlaneHeight = 216, Shore = 232;

    /// <summary>The first and the last part of a flight, as a fraction of its time. The plane is then so close to the pier that no buoy is needed.</summary>
    const float NearPier = .15f;

    readonly HydroplanScreen _screen;
    readonly PlaneModelView _plane = new() { IsOnWater = true };
    readonly Buoy _buoy = new();
    readonly PlaneRoute _route;
    readonly PlaneSign _sign;

    public HydroplanePierView(HydroplanScreen screen)
    {
        _screen = screen;
        _route = new(screen);
        _sign = new(screen, _plane);
        _plane.Bob();
        var tapArea = new Panel { With = [new TouchArea(), new Button { Clicked = () => _sign.PlaneClicked?.Invoke() }] };
        this.Add(
            _buoy.Sized(76, 110).In(Anchor.Bottom, new(0, 0, 0, Shore + 16)),
            _plane.Sized(290, PlaneHeight).In(Anchor.Bottom, new(0, 0, 0, Shore)),
            tapArea.Sized(330, PlaneHeight + 4).In(Anchor.Bottom, new(0, 0, 0, Shore)),
            _sign.Sized(height: 112).In(Anchor.Bottom, new(0, 0, 0, 28)));
    }

    /// <summary>A place is empty, or has the next plane to buy, or belongs to one of the player's planes, even if it is flying.</summary>
    public enum PlaneState { OnlyPlate = 0, Sale = 1, Ready = 2 }

    /// <summary>What a place at the pier shows.</summary>
    /// <param name="plane">The player's plane, or null.</param>
    /// <param name="planeId">The index of the place, and of the player's plane in the profile.</param>
    /// <param name="cost">The price and the required population of the next plane to buy, otherwise null.</param>
    public readonly record struct Data(PlaneState planeState, Hydroplanes.Plane? plane, int planeId, HydroplaneData.PlaneCost? cost = null);

    public Data data { get; private set; }
    public SceneObject Sign => _sign;

    /// <summary>The button on the sign, or null if the player can't do anything there.</summary>
    public BlockButton? ActionButton => _sign.ActionButton;

    public void SetData(Data data)
    {
        this.data = data;
        _plane.Show(data.planeId, angle: 70);
        UpdateView();
    }

    /// <summary>Places the view at the lower edge of the screen. In a narrow place, the sign shrinks.</summary>
    /// <param name="middle">The horizontal centre, in UI units from the left edge of the screen.</param>
    public void Arrange(float middle, float width)
    {
        // Most signs are at most this wide.
        const float signWidth = 380, gap = 12;
        this.Sized(width, Height).OnFloor(middle);
        _sign.Object.Scale = new(MathF.Min(1, (width - gap) / signWidth));
        MoveRoute();
    }

    protected override void OnEnable()
    {
        OwnWhileEnabled(VornSchedule.EachSecond(UpdateFlight));
        OwnWhileEnabled(Inventory.Follow(UpdateOffer));
        UpdateView();
    }

    /// <summary>Updates the view during a flight, and once more after the landing. Until then, the route is visible.</summary>
    void UpdateFlight()
    {
        if (_route.IsShown)
            UpdateView();
    }

    /// <summary>Updates the sign of the next plane, because the player may now be able to afford it.</summary>
    void UpdateOffer()
    {
        if (data.planeState == PlaneState.Sale)
            UpdateView();
    }

    /// <summary>Shows the plane at the pier or, during a flight, on its route. If the plane is far away or missing, a buoy takes its place.</summary>
    void UpdateView()
    {
        const float saleScale = .78f;
        bool isMissing = data.planeState == PlaneState.OnlyPlate;
        bool isFlying = data.plane is { IsFlying: true };
        bool isFarAway = data.plane?.FlightProgress is > NearPier and < 1 - NearPier;
        _plane.Object.Active = !isMissing && !isFlying;
        _plane.Object.Scale = new(data.planeState == PlaneState.Sale ? saleScale : 1);
        _buoy.Object.Active = isMissing || isFarAway;
        _route.IsShown = isFlying;
        MoveRoute();
        _sign.ShowPlace(data);
    }

    /// <summary>Moves a flying plane on its route. Also called when the window is resized, because the pier and the islands then move.</summary>
    void MoveRoute()
    {
        if (data.plane is { IsFlying: true } plane && _screen.Islands.FirstOrDefault(view => view.Island == plane.island) is { } island)
            _route.Show(data.planeId, pier: new(Rect.Position.X, Shore + PlaneHeight + 20), island.Landing, plane.FlightProgress);
    }
}
