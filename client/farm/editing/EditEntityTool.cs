using Corvane.Kit;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Lets the player choose where something shall stand: it follows the pointer from cell to cell until it is confirmed.</summary>
public sealed class EditEntityTool : EditEntityToolBase<EntityPositionUpdate, EditEntityTool.Data>
{
    const float Lift = .08f;

    Vector2? _grabbed;
    Panel? _buttons;
    WorldUIHolder? _ui;
    Tween? _glide;

    /// <param name="cost">What has to be paid for it; null when the player has it already.</param>
    /// <param name="startGesture">The player is pressing it already, and may go on.</param>
    public readonly record struct Data(ItemStack[]? cost = null, bool startGesture = false);

    /// <summary>What is being placed.</summary>
    public PlayerEntityBehaviour? PlayerEntity => Entity as PlayerEntityBehaviour;

    /// <summary>Both stand over the entity while it is edited.</summary>
    public RoundButton? ApplyButton { get; private set; }

    /// <inheritdoc cref="ApplyButton"/>
    public RoundButton? CancelButton { get; private set; }

    public override bool stopOnDrag => _grabbed == null;

    public override void StartGestureControl(Vector2 point)
    {
        var at = WorldController.Instance!.ScreenToFieldPos(point);
        // Grabbed by its roof or a little beside it, too. Elsewhere a drag moves the camera.
        _grabbed = PlayerEntity!.RectInt.ToFloatRect().Grow(.7f).Contains(at) || IsSeenAt(point) ? at - PlayerEntity.position : null;
    }

    public override bool UpdateGestureControl(Vector2 point, float seconds)
    {
        if (_grabbed is { } grabbed)
            MoveTo(WorldController.Instance!.ScreenToFieldPos(point) - grabbed);
        return true;
    }

    public override void StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp && PlayerEntity is { } entity)
            MoveTo(WorldController.Instance!.ScreenToFieldPos(point) - (_grabbed ?? entity.RectInt.ToFloatRect().Size / 2));
        _grabbed = null;
    }

    protected override void OnStartEditing(Data data)
    {
        var entity = PlayerEntity!;
        ApplyButton = new RoundButton(Tone.Leaf, "check", 46) { Clicked = Apply };
        CancelButton = new RoundButton(Tone.Berry, "close", 46) { Clicked = StopEditing };
        _buttons = new Panel { With = [new Row { Gap = 26 }], Rect = { Pivot = new(.5f, 0) }, Children = [CancelButton, ApplyButton] };
        // Of their own: the entity's signs are hidden meanwhile.
        _ui = new WorldUIHolder(entity);
        _ui.Enable();
        _ui.AddUI(_buttons, entity.View!.Bounds.Max.Y + .6f, _buttons);
        // Over paving and roads it must be seen, too.
        entity.View.Object.Position = new(0, Lift, 0);
        UpdateFit();
        if (data.startGesture)
            WorldController.Instance!.SetGestureControl(this);
    }

    protected override void OnStopEditing()
    {
        _glide?.Kill();
        _buttons.DestroyObject();
        (_buttons, _ui, ApplyButton, CancelButton, _grabbed) = (null, null, null, null, null);
        PlayerEntity.Alive()?.View.Alive()?.Object.Position = default;
    }

    void Apply()
    {
        var entity = PlayerEntity!;
        SoundConfig.C.spawnEntityEvent.PlayOnceInDefault();
        StopEditing(new EntityPositionUpdate { x = entity.position.X, y = entity.position.Y, flip = entity.Flip, grass = GameSceneGrass.Get()?.DestroyGrassUnder(entity) });
    }

    bool IsSeenAt(Vector2 point)
    {
        foreach (var hit in WorldController.Instance!.CurrentScene!.Raycast(point))
            if (hit.Object.IsBelow(Entity!.Object))
                return true;
        return false;
    }

    void MoveTo(Vector2 corner)
    {
        var cell = MathUtils.Round(corner).ToVector2();
        if (cell == PlayerEntity!.position)
            return;
        var from = PlayerEntity.View!.Object.WorldPosition;
        PlayerEntity.position = cell;
        GlideFrom(from);
        UpdateFit();
    }

    /// <summary>The cells change at once; what the player sees follows softly, with its buttons.</summary>
    void GlideFrom(Vector3 from)
    {
        var (entity, view) = (PlayerEntity!, PlayerEntity!.View!);
        _glide?.Kill();
        _glide = view.Animate(1, 0, .1f, share =>
        {
            var to = entity.Object.WorldPosition + new Vector3(0, Lift, 0);
            view.Object.WorldPosition = Vector3.Lerp(to, from, share);
            _ui!.CenterOffset = view.Object.WorldPosition - to;
        }, Ease.OutQuad).InRealTime();
    }

    void UpdateFit()
    {
        bool fits = EntityPlaceChecker.CheckCanPlace(PlayerEntity!, PlayerEntity!.position);
        ApplyButton!.Interactable = fits;
        PlayerEntity.View!.SetCanPlace(fits);
    }
}
