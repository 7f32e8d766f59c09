namespace Corvane.Gui.Shell;

/// <summary>What all flying icons of one run of the game share, such as their UI layer and the order in which they leave for the counters.</summary>
sealed class FlightState
{
    /// <summary>The time between two icons that leave for their counters, in seconds.</summary>
    const float LaunchInterval = .09f;

    static readonly PerRun<FlightState> Run = new(() => new());

    UIComponent? _layer;

    /// <summary>The time at which the next icon may leave for its counter, in seconds of <see cref="App.Clock"/>.</summary>
    double _nextLaunch;

    public static FlightState Current => Run.Value;

    /// <summary>Locked while icons are being animated.</summary>
    public NestedLock Flights { get; } = new();

    /// <summary>Locked while rewards must fly to their counters immediately, because a caller of <see cref="DropSystem.FinishFlights"/> waits.</summary>
    public NestedLock Finishing { get; } = new();

    public DropFan Fan { get; } = new();

    /// <summary>The UI layer for icons that start at a position in the world. It is in front of all screens, and created when it is first needed.</summary>
    public UIComponent Layer => _layer.Alive() ?? (_layer = CreateLayer());

    /// <summary>Waits until the next icon may leave for its counter. Icons leave one by one, so that they don't overlap and numbers are readable.</summary>
    public async Task WaitForLaunch()
    {
        double now = App.Clock.Now, turn = Math.Max(now, _nextLaunch);
        _nextLaunch = turn + LaunchInterval;
        if (turn > now)
            await (float)(turn - now);
    }

    static Panel CreateLayer()
    {
        var canvas = KitCanvas.Create(CanvasOrder.Overlay);
        canvas.Object.Name = "WorldDrop";
        var layer = new Panel { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        canvas.Object.AddChild(layer);
        ScreenController.Instance.Object.Scene!.Add(canvas);
        // The first icon is positioned in this frame, so the layout must be up to date.
        layer.Rect.LayoutNow();
        return layer;
    }
}
