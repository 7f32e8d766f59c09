namespace Corvane.Gui;

/// <summary>Adapts a screen to the aspect ratio of the window. Very wide displays have round corners and notches, which nothing important may touch.</summary>
public sealed class ScreenSizeAdapter : UIComponent
{
    /// <summary>The usual height of the screen in the units of <see cref="sets"/>. On the canvas, the same height has 1080 units.</summary>
    const float DesignHeight = 1152;

    /// <summary>The settings for common aspect ratios. If two fit equally well, the first one is used.</summary>
    static readonly Settings[] sets =
    [
        new(new(16, 9)),
        new(new(16, 10)),
        new(new(3, 2)),
        new(new(4, 3)),
        new(new(19.5f, 9)) { offsetMin = new(117, 30), offsetMax = new(-117, 0), referenceResolution = new(2436, 1125) },
    ];

    /// <summary>The containers that are kept away from the edges of the window.</summary>
    public required UIRect[] safeAreas { get; init; }

    public required Canvas mainScaler { get; init; }

    /// <summary>The margins and the scale for one aspect ratio.</summary>
    /// <param name="screen">The aspect ratio, such as (16, 9).</param>
    public sealed record Settings(Vector2 screen)
    {
        /// <summary>The left and the bottom margin.</summary>
        public Vector2 offsetMin { get; init; }

        /// <summary>The right and the top margin, as negative numbers.</summary>
        public Vector2 offsetMax { get; init; }

        /// <summary>The size of the screen. A lower height enlarges everything. The width has no effect, because the window determines it.</summary>
        public Vector2 referenceResolution { get; init; } = new(2048, DesignHeight);

        public float Aspect => screen.X / screen.Y;
    }

    public static Settings Find(float aspect) => sets.MinBy(settings => MathF.Abs(settings.Aspect - aspect))!;

    protected override void OnEnable()
    {
        OwnWhileEnabled(App.Window.Resized.Follow(DoAlign));
        DoAlign();
    }

    void DoAlign()
    {
        var size = App.Window.Size;
        // A window that starts minimised has no size yet.
        if (size.Y <= 0)
            return;
        var settings = Find(size.X / size.Y);
        float toUIUnits = KitCanvas.Narrowest.Y / DesignHeight;
        Vector2 leftBottom = settings.offsetMin * toUIUnits, rightTop = -settings.offsetMax * toUIUnits;
        foreach (var area in safeAreas)
            area.Margins = new(leftBottom.X, rightTop.Y, rightTop.X, leftBottom.Y);
        mainScaler.ReferenceSize = KitCanvas.Narrowest * (settings.referenceResolution.Y / DesignHeight);
    }
}
