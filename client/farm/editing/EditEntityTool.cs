using Corvane.Kit;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Lets the player choose where something shall stand: it follows the pointer from cell to cell until it is confirmed.</summary>
public sealed class EditEntityTool : IWorldTool, IGestureControl
{
    /// <summary>How far around the middle of the view a free place is looked for, in cells.</summary>
    const int SearchRadius = 50;

    const float Lift = .08f;

    readonly PlayerEntityBehaviour _entity;
    readonly TaskCompletionSource<Vector2Int?> _result = new();
    readonly RoundButton _confirm;
    readonly Panel _buttons;
    Vector2? _grabbed;

    EditEntityTool(PlayerEntityBehaviour entity)
    {
        _entity = entity;
        _confirm = new RoundButton(Tone.Leaf, "check", 46) { Clicked = () => _result.TrySetResult(MathUtils.Round(_entity.position)) };
        var cancel = new RoundButton(Tone.Berry, "close", 46) { Clicked = () => _result.TrySetResult(null) };
        _buttons = new Panel { With = [new Row { Gap = 26 }], Rect = { Pivot = new(.5f, 0) }, Children = [cancel, _confirm] };
        // Of their own: the entity's signs are hidden meanwhile.
        var ui = new WorldUIHolder(entity);
        ui.Enable();
        ui.AddUI(_buttons, entity.View!.Bounds.Max.Y + .6f, _buttons);
        // Over paving and roads it must be seen, too.
        entity.View.Object.Position = new(0, Lift, 0);
        UpdateFit();
    }

    bool IGestureControl.stopOnDrag => _grabbed == null;

    /// <returns>The first cell of the chosen place; none when the player changed their mind, or the farm is full.</returns>
    public static async Task<Vector2Int?> Place(PlayerEntityData data)
    {
        var scene = WorldController.Instance!.Home!;
        var entity = scene.PlayerMap.Object.AddChild(new PlayerEntityBehaviour());
        try
        {
            entity.Init(data);
            if (!EntityPlaceChecker.TryFindPositionNear(entity, MathUtils.Round(WorldController.Instance.CameraController.Focus), SearchRadius, out var free))
                return null;
            entity.position = free.ToVector2();
            await entity.ReplaceView(data.view.guid);
            WorldController.Instance.BringIntoView(entity);
            return await Run(entity);
        }
        finally
        {
            entity.DestroyObject();
        }
    }

    /// <summary>Lets the player move something that stands on the farm. It stays where they have left it.</summary>
    /// <returns>As of <see cref="Place"/>.</returns>
    public static async Task<Vector2Int?> Move(PlayerEntityBehaviour entity)
    {
        try
        {
            return await Run(entity, isHeld: true);
        }
        finally
        {
            entity.View.Alive()?.Object.Position = default;
        }
    }

    /// <param name="entity">What is moved.</param>
    /// <param name="isHeld">The player is pressing it already, and may go on.</param>
    static async Task<Vector2Int?> Run(PlayerEntityBehaviour entity, bool isHeld = false)
    {
        var world = WorldController.Instance!;
        var scene = world.Home!;
        var tool = new EditEntityTool(entity);
        try
        {
            scene.StartWorldTool(tool);
            if (isHeld)
                world.SetGestureControl(tool);
            return await tool._result.Task;
        }
        finally
        {
            scene.StopWorldTool(tool);
            tool._buttons.DestroyObject();
            IgnoreSecondClick().Forget();
        }
    }

    /// <summary>The button is gone, and a double click would go on to what stands behind it.</summary>
    static async Task IgnoreSecondClick()
    {
        using (WorldController.Instance!.Lock())
            await Wait.RealSeconds(.25f);
    }

    void IWorldTool.StopTool() => _result.TrySetResult(null);

    IGestureControl IWorldTool.Tap(Vector2 point) => this;

    void IGestureControl.StartGestureControl(Vector2 point)
    {
        var at = WorldController.Instance!.ScreenToFieldPos(point);
        // Grabbed by its roof or a little beside it, too. Elsewhere a drag moves the camera.
        _grabbed = _entity.RectInt.ToFloatRect().Grow(.7f).Contains(at) || IsSeenAt(point) ? at - _entity.position : null;
    }

    bool IsSeenAt(Vector2 point)
    {
        foreach (var hit in WorldController.Instance!.Home!.Raycast(point))
            if (hit.Object.IsBelow(_entity.Object))
                return true;
        return false;
    }

    bool IGestureControl.UpdateGestureControl(Vector2 point, float seconds)
    {
        if (_grabbed is { } grabbed)
            MoveTo(WorldController.Instance!.ScreenToFieldPos(point) - grabbed);
        return true;
    }

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        var at = WorldController.Instance!.ScreenToFieldPos(point);
        if (touchUp)
            MoveTo(at - (_grabbed ?? _entity.RectInt.ToFloatRect().Size / 2));
        _grabbed = null;
    }

    void MoveTo(Vector2 corner)
    {
        var cell = MathUtils.Round(corner).ToVector2();
        if (cell == _entity.position)
            return;
        _entity.position = cell;
        UpdateFit();
    }

    void UpdateFit()
    {
        bool fits = EntityPlaceChecker.CheckCanPlace(_entity, _entity.position);
        _confirm.Interactable = fits;
        _entity.View!.SetCanPlace(fits);
    }
}
