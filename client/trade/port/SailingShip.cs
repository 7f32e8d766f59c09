using Corvane.Kit;

namespace Corvane.Gui.Trade;

/// <summary>The picture of a ship that leaves the screen and returns. While it passes other ships, it keeps away from the quay.</summary>
sealed class SailingShip : UIComponent
{
    public const float Width = 560;

    /// <summary>The time in which the ship enters or leaves the screen, in seconds.</summary>
    const float SailTime = 3;

    /// <summary>How far the ship moves beyond the edge of the screen, and away from the quay while it passes another ship, in UI units.</summary>
    const float OffScreen = 400, PassingDistance = 70;

    readonly CargoportScreen _screen;
    readonly CargoportShipView _place;
    Tween? _sailing;

    /// <param name="place">The ship's place at the quay, which contains this picture.</param>
    public SailingShip(CargoportScreen screen, CargoportShipView place, Component look)
    {
        _screen = screen;
        _place = place;
        // This rectangle sails, while the one inside bobs up and down.
        var bobbing = new Panel { With = [look] };
        this.Add(bobbing.In(Anchor.Fill));
        bobbing.Bob();
    }

    /// <summary>The horizontal position on the screen, in UI units.</summary>
    float X => _place.Rect.Position.X + Rect.Shift.X;

    /// <summary>Shows the ship at its place, or hides it if it is at sea, without an animation.</summary>
    public void Stay(bool isAtSea)
    {
        _sailing?.Kill();
        Rect.Shift = default;
        Object.Active = !isAtSea;
    }

    /// <summary>Moves the ship out of the screen to the left.</summary>
    /// <param name="done">Called when the ship is out of sight. Not called if it returns earlier.</param>
    public void Leave(Action done) => Move(0, -_place.Rect.Position.X - OffScreen, Ease.InQuad).OnEnd(isOut =>
    {
        if (!isOut)
            return;
        Object.Active = false;
        done();
    });

    /// <summary>Moves the ship from the right edge of the screen to its place.</summary>
    public void Return()
    {
        Object.Active = true;
        Move(_screen.Rect.Width - _place.Rect.Position.X + OffScreen, 0, Ease.OutQuad);
    }

    /// <summary>Moves the ship horizontally, behind all other ships.</summary>
    Tween Move(float from, float to, Ease ease)
    {
        _sailing?.Kill();
        _place.Object.SiblingIndex = 0;
        return _sailing = _place.Animate(from, to, SailTime, x => Rect.Shift = new(x, PassingDistance * GetNearness(x)), ease).InRealTime();
    }

    /// <summary>Returns how close the ship is to the nearest other ship, from 0 (enough space between them) to 1 (passing each other).</summary>
    /// <param name="shift">The horizontal distance of the ship from its place, in UI units.</param>
    float GetNearness(float shift)
    {
        float most = 0;
        foreach (var other in _screen.Ships)
            if (other != _place && other.Ship.Object.Active)
            {
                float apart = MathF.Abs(_place.Rect.Position.X + shift - other.Ship.X) / _place.Rect.Size.X;
                most = MathF.Max(most, MathUtils.SmoothStep(Math.Clamp((1 - apart) / .5f, 0, 1)));
            }
        return most;
    }
}
