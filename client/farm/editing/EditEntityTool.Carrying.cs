using Corvane.World;

namespace Corvane.Farm;

// Carries the entity to a better position if it can't stay where it has appeared, or where the player has dropped it after starting the tool with a drag.
public sealed partial class EditEntityTool
{
    /// <summary>The maximum distance at which the tool searches for a free position, in cells.</summary>
    const int SearchRadius = 50;

    /// <summary>The lowest position of the entity in the window, as a fraction of the window's height. The tool's buttons are below it.</summary>
    const float LowestInSight = .4f;

    /// <summary>Disables the button for turning while the tool carries an entity. The next one can follow before the camera has stopped.</summary>
    ButtonLock Carrying => field ??= new(FlipButton);

    /// <summary>Whether the tool corrects the next entity's position. Not if the player has chosen it, except in tutorials. Reset after each use.</summary>
    public bool PositionFixEnabled { get; set; }

    /// <summary>Whether the entity is hidden behind another one, or hides another one.</summary>
    bool IsInTheWay =>
        EntityPlaceChecker.IsHidden(PlayerEntity!, PlayerEntity!.position) || EntityPlaceChecker.HidesAnother(PlayerEntity, PlayerEntity.position);

    /// <summary>Moves the entity if it needs another position. Otherwise, moves the camera if the tool's buttons cover the entity.</summary>
    /// <param name="wasDropped">Whether the player has just released the entity.</param>
    void Settle(bool wasDropped)
    {
        bool isOutsideFarm = !HomeSceneGrid.Get()!.InGrid(MathUtils.Round(PlayerEntity!.position));
        // If the player has chosen an occupied position on the farm, the player can also correct it.
        bool mustMove = !CanPlace && (PositionFixEnabled || isOutsideFarm);
        // If the player has dropped the entity there, it may be hard to see.
        bool shouldMove = CanPlace && PositionFixEnabled && !wasDropped && IsInTheWay;
        if (mustMove || shouldMove)
            TryFixPosition().Forget();
        else
            ShowAboveTray();
    }

    void ShowAboveTray() => WorldController.Instance!.KeepInSight(PlayerEntity!, LowestInSight, fromSide: float.NegativeInfinity);

    /// <summary>Carries the entity to a free position, and the camera with it. Does nothing if there is none within <see cref="SearchRadius"/>.</summary>
    async Task TryFixPosition()
    {
        var entity = PlayerEntity!;
        // A free position needs only a small correction. If the position is occupied, the entity moves beside another one of its type.
        var neighbour = CanPlace ? null : GameScenePlayerMap.Get()!.GetEntity(entity.Data.itemId);
        var wanted = (neighbour ?? entity).position;
        if (!EntityPlaceChecker.TryFindVisiblePositionNear(entity, MathUtils.Round(wanted), SearchRadius, out var cell))
            return;
        var destination = cell.ToVector2();
        var world = WorldController.Instance!;
        using var busy = world.Lock();
        // The player can already confirm the destination, but not turn the entity on its way.
        ShowFit(destination);
        using (Carrying.Lock())
            await world.MoveCamera(FieldSpace.ToWorld(destination - entity.position), onUpdate: Carry);
        if (!IsStillEdited())
            return;
        entity.position = destination;
        CheckFit();

        void Carry(Vector3 step)
        {
            if (IsStillEdited())
                entity.Object.Position += step;
        }

        // False if the player has confirmed or cancelled on the way. The entity must not move any further then.
        bool IsStillEdited() => Entity == entity;
    }
}
