namespace Corvane.Gui.Trade;

/// <summary>The picture of a ship that leaves the screen and returns. It always sails to the left, and keeps away from the quay to evade other ships.</summary>
/// <param name="place">The ship's place at the quay, which contains this picture.</param>
sealed class SailingShip(CargoportScreen screen, CargoportShipView place) : UIComponent
{
    public const float Width = 560;

    /// <summary>The time in which the ship enters or leaves the screen, in seconds.</summary>
    const float SailTime = 3;

    /// <summary>How far the ship moves beyond the edge of the screen, and away from the quay while it passes another ship, in UI units.</summary>
    const float OffScreen = 400, PassingDistance = 70;

    Tween? _sailing;

    /// <summary>The buoy that keeps the ship's place while it is away. Its parent is the place, so that it doesn't sail with the ship.</summary>
    public Buoy Buoy { get; } = new();

    /// <summary>The horizontal position on the screen, in UI units.</summary>
    float X => place.Rect.Position.X + Rect.Shift.X;

    /// <summary>Shows the ship at its place, or hides it if it is at sea, without an animation.</summary>
    public void Stay(bool isAtSea)
    {
        _sailing?.Kill();
        Rect.Shift = default;
        Object.Active = !isAtSea;
        Buoy.Object.Active = isAtSea;
    }

    /// <summary>Moves the ship out of the screen to the left. The buoy appears when the ship is out of sight, unless it returns earlier.</summary>
    public void Leave() => Move(0, -place.Rect.Position.X - OffScreen, Ease.InQuad).OnEnd(isOut =>
    {
        if (!isOut)
            return;
        Object.Active = false;
        Buoy.Object.Active = true;
        Buoy.Pop();
    });

    /// <summary>Moves the ship from the right edge of the screen to its place.</summary>
    public void Return()
    {
        Buoy.Object.Active = false;
        Object.Active = true;
        Move(screen.Rect.Width - place.Rect.Position.X + OffScreen, 0, Ease.OutQuad);
    }

    /// <summary>Moves the ship from one distance from its place to another, behind all other ships. Negative distances are on the left.</summary>
    Tween Move(float from, float to, Ease ease)
    {
        _sailing?.Kill();
        place.Object.SiblingIndex = 0;
        return _sailing = this.Animate(from, to, SailTime, x => Rect.Shift = new(x, PassingDistance * GetNearness(x)), ease).InRealTime();
    }

    /// <summary>Returns how close the ship is to the nearest other ship, from 0 (enough space between them) to 1 (passing each other).</summary>
    /// <param name="shift">The horizontal distance of the ship from its place, in UI units.</param>
    float GetNearness(float shift)
    {
        // The distance to the nearest ship, as a fraction of the width of a place. From 1 on, there is enough space.
        float apart = 1;
        foreach (var other in screen.Ships)
            if (other != place && other.Ship.Object.Active)
                apart = MathF.Min(apart, MathF.Abs(place.Rect.Position.X + shift - other.Ship.X) / place.Rect.Size.X);
        // Ships already count as passing each other at a distance of .5.
        return MathUtils.SmoothStep(2 * (1 - apart));
    }
}
