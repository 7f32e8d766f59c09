using Corvane.World;

namespace Corvane.Farm;

// Carries an entity from where it appeared, or where the player has dropped it, to a free position. The main part handles what the player does.
public sealed partial class EditEntityTool
{
    /// <summary>The maximum distance at which the tool searches for a free position, in cells.</summary>
    const int SearchRadius = 50;

    /// <summary>The lowest position of the entity in the window, as a fraction of the window's height. The tool's buttons are below it.</summary>
    const float LowestInSight = .4f;

    /// <summary>Disables the button for turning while the tool carries an entity. The next one can follow before the camera has stopped.</summary>
    readonly ButtonLock _carrying;

    /// <summary>Whether the tool corrects the position at which the next entity appears (<see cref="NeedsFix"/>). Reset after each use of the tool.</summary>
    public bool PositionFixEnabled { get; set; }

    /// <summary>Moves the entity if it needs another position. Otherwise, moves the camera if the tool's buttons cover the entity.</summary>
    /// <param name="wasDropped">Whether the player has dragged the entity to its position. It then stays there even if it is hidden or hides another.</param>
    void Settle(bool wasDropped)
    {
        if (NeedsFix(wasDropped))
            TryFixPosition().Forget();
        else
            ShowAboveTray();
    }

    /// <summary>Returns whether the entity needs another position, because it can't stand at its current one, is hidden there or hides another.</summary>
    /// <inheritdoc cref="Settle"/>
    bool NeedsFix(bool wasDropped)
    {
        var entity = PlayerEntity!;
        // If the player has chosen an occupied position, the player can also correct it, unless it is outside the farm.
        if (!CanPlace)
            return PositionFixEnabled || !HomeSceneGrid.Get()!.InGrid(MathUtils.Round(entity.position));
        if (!PositionFixEnabled || wasDropped)
            return false;
        return EntityPlaceChecker.IsHidden(entity, entity.position) || EntityPlaceChecker.HidesAnother(entity, entity.position);
    }

    void ShowAboveTray() => WorldController.Instance!.KeepAbovePanel(PlayerEntity!, LowestInSight);

    /// <summary>Carries the entity to a free position. The camera follows.</summary>
    async Task TryFixPosition()
    {
        var entity = PlayerEntity!;
        var world = WorldController.Instance!;
        // A free position needs only a small correction. If the position is occupied, the entity moves beside another one of its type.
        var near = CanPlace ? entity : GameScenePlayerMap.Get()!.GetEntity(entity.Data.itemId) ?? entity;
        if (!EntityPlaceChecker.TryFindVisiblePositionNear(entity, MathUtils.Round(near.position), SearchRadius, out var free))
            return;
        using var busy = world.Lock();
        // The player can already confirm the destination, but not turn the entity on its way.
        ShowFit(free.ToVector2());
        var offset = FieldSpace.ToWorld(free.ToVector2() - entity.position);
        using (_carrying.Lock())
            await world.MoveCamera(offset, onUpdate: Carry);
        // If the player has confirmed or cancelled in the meantime, the tool has already been reset.
        if (Entity != entity)
            return;
        entity.position = free.ToVector2();
        CheckFit();

        // Once the player has confirmed or cancelled, the camera must not carry the entity any further.
        void Carry(Vector3 step)
        {
            if (Entity == entity)
                entity.Object.Position += step;
        }
    }
}
