namespace Corvane.World;

/// <summary>Finds the signs above all entities in each frame. If one of them has moved, the <see cref="SignCrowd"/> makes room for all of them.</summary>
/// <remarks>All positions are in UI units on the land, not on the screen. So signs stay above their buildings while the player only moves the view.</remarks>
sealed class SignLayout : UIComponent, ILateUpdate
{
    /// <summary>The minimum distance between two signs, in UI units.</summary>
    internal const float Gap = 4;

    readonly List<WorldUIAnchor> _anchors = [];

    List<VisibleSign> _signs = [], _signsBefore = [];

    /// <summary>The position of the camera on the land. This is also the position of the canvas centre.</summary>
    Vector2 _view;

    /// <summary>Created when it is first needed, because the rectangle is that of the canvas to which this component is added.</summary>
    HudAreas Hud => field ??= new(Rect);

    SignCrowd Crowd => field ??= new(Hud);

    /// <summary>Adds UI above an entity, which may be a sign. It is removed automatically when it is destroyed.</summary>
    public void Add(WorldUIAnchor anchor) => _anchors.Add(anchor);

    public void LateUpdate()
    {
        if (WorldController.Instance is not { } world)
            return;
        bool hasHudChanged = Hud.UpdateGroups();
        var viewBefore = _view;
        (_signs, _signsBefore) = (_signsBefore, _signs);
        FindSigns(world);
        bool haveSignsMoved = _view != viewBefore || !_signs.SequenceEqual(_signsBefore);
        if (!hasHudChanged && !haveSignsMoved)
            return;
        Hud.UpdateButtons();
        Crowd.MakeRoom(_signs, _view);
    }

    /// <summary>Fills the list of visible signs, and updates the position of the camera.</summary>
    void FindSigns(WorldController world)
    {
        var camera = Cameras.Instance!.TerrainCamera.Object;
        float uiUnits = Rect.Local.Height / (2 * world.CameraController.Size), signScale = world.CameraController.GetUIScale();
        Vector3 right = camera.Right * uiUnits, up = camera.Up * uiUnits;
        // Converts from world units to UI units. The results depend on the camera's zoom, but not on its position.
        Vector2 Project(Vector3 point) => new(Vector3.Dot(point, right), Vector3.Dot(point, up));
        _view = Project(camera.WorldPosition);
        _signs.Clear();
        _anchors.RemoveAll(static anchor => anchor.IsDestroyed);
        foreach (var anchor in _anchors)
            if (anchor.GetSignArea() is { } box)
                _signs.Add(new(
                    anchor,
                    At: Project(anchor.Point),
                    Box: new(box.X * signScale, box.Y * signScale, box.Width * signScale, box.Height * signScale),
                    Height: anchor.Height * up.Y));
            else
                anchor.Place.Reset();
    }
}

/// <summary>A sign at its usual position, where it is if no other sign and no part of the HUD is in the way.</summary>
/// <param name="At">The usual position above the entity.</param>
/// <param name="Box">The rectangle of the sign, relative to its usual position.</param>
/// <param name="Height">The height of the usual position above the ground.</param>
readonly record struct VisibleSign(WorldUIAnchor Anchor, Vector2 At, RectF Box, float Height);
