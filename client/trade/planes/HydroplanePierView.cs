namespace Corvane.Gui.Trade;

/// <summary>A place at the pier: one of the player's planes, the next plane to buy, or only a buoy. Below it is a <see cref="PlaneSign"/>.</summary>
public sealed class HydroplanePierView : UIComponent, IDataView<HydroplanePierView.Data>
{
    /// <summary>The height of the water's edge above the bottom of the screen, in UI units.</summary>
    const float Shore = 232;

    const float PlaneHeight = 216;

    /// <summary>The first and the last part of a flight, as a fraction of its time. The plane is then so close to the pier that no buoy is needed.</summary>
    const float NearPier = .15f;

    // The sign uses these texts. They stay here, because the name of the class is part of their keys.
    internal static readonly Lkey ReadyToFly = "Ready to fly";
    internal static readonly Lkey ChooseIsland = "Choose an island";
    internal static readonly Lkey Unload = "Unload";

    readonly HydroplanScreen _screen;
    readonly UIPrefabView _plane = new() { IsOnWater = true };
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
            tapArea.Sized(330, 220).In(Anchor.Bottom, new(0, 0, 0, Shore)),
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

    /// <summary>The name of the plane's model. The planes take turns with three models.</summary>
    string ModelName => $"hydroplane{data.planeId % 3 + 1}";

    public void SetData(Data data)
    {
        this.data = data;
        _plane.Set(() => Build(ModelName, angle: 70));
        UpdateView();
    }

    /// <param name="middle">The horizontal centre, in UI units from the left edge of the screen.</param>
    public void Arrange(float middle, float width)
    {
        this.Sized(width, 520).OnFloor(middle);
        // Most signs are at most this wide. In a narrower place, they shrink.
        const float signWidth = 380, gap = 12;
        _sign.Object.Scale = new(MathF.Min(1, (width - gap) / signWidth));
        MoveRoute();
    }

    /// <summary>Builds the model of a plane.</summary>
    /// <param name="angle">The direction in degrees. At 0 the plane faces left, at 90 it faces the viewer.</param>
    internal static async Task<SceneObject> Build(string name, float angle)
    {
        var plane = await App.Assets.BuildAsync(name);
        // The models face left when they are turned by 58 degrees.
        plane.Angles = new(0, 58 - angle, 0);
        return new("plane") { Children = [plane] };
    }

    protected override void OnEnable()
    {
        OwnWhileEnabled(VornSchedule.EachSecond(UpdateFlight));
        OwnWhileEnabled(Inventory.Follow(UpdateOffer));
        UpdateView();
    }

    void UpdateFlight()
    {
        // The route stays visible until the first update after the landing.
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

    /// <summary>Updates the route of a flying plane between its place at the pier and its island. Both also move when the window is resized.</summary>
    void MoveRoute()
    {
        if (data.plane is { IsFlying: true } plane && _screen.Islands.FirstOrDefault(view => view.Island == plane.island) is { } island)
            _route.Show(ModelName, new(Rect.Position.X, Shore + PlaneHeight + 20), island.Landing, plane.FlightProgress);
    }
}
