using Corvane.World;

namespace Corvane.Farm;

// Moves the entity to a better position if it can't stay where it has appeared, or where the player has dropped it after starting the tool with a drag.
public sealed partial class EditEntityTool
{
    /// <summary>The maximum distance at which the tool searches for a free position, in cells.</summary>
    const int SearchRadius = 50;

    /// <summary>Disables the button for turning while an entity moves. A lock, because the next one can start before the camera has stopped.</summary>
    ButtonLock Carrying => field ??= new(FlipButton);

    /// <summary>Whether the tool also corrects positions on the farm, for example if the player hasn't chosen them. Reset when the tool ends.</summary>
    public bool PositionFixEnabled { get; set; }

    /// <summary>Moves the entity if it needs another position. Otherwise, moves the camera if the tool's buttons cover the entity.</summary>
    /// <param name="wasDropped">Whether the player has just released the entity.</param>
    void Settle(bool wasDropped)
    {
        if (NeedsOtherPosition(PlayerEntity!, wasDropped))
            TryFixPosition(PlayerEntity!).Forget();
        else
            ShowAboveTray();
    }

    bool NeedsOtherPosition(PlayerEntityBehaviour entity, bool wasDropped)
    {
        // On the farm, the player can easily correct an occupied position.
        if (!CanPlace)
            return PositionFixEnabled || !HomeSceneGrid.Get()!.InGrid(MathUtils.Round(entity.position));
        // Entities shouldn't hide each other, unless the player has just chosen that.
        return PositionFixEnabled && !wasDropped && EntityPlaceChecker.IsInTheWay(entity);
    }

    /// <summary>Moves the camera if the tool's buttons cover the entity. They need the lower two fifths of the window.</summary>
    void ShowAboveTray() => WorldController.Instance!.KeepAbove(PlayerEntity!, .4f);

    /// <summary>Moves the entity to a free position. If there is none within <see cref="SearchRadius"/>, the entity stays.</summary>
    async Task TryFixPosition(PlayerEntityBehaviour entity)
    {
        // A free position needs only a small correction. From an occupied one, the entity moves beside another one of its type, such as a field.
        var neighbour = CanPlace ? null : GameScenePlayerMap.Get()!.GetEntity(entity.Data.itemId);
        var start = MathUtils.Round((neighbour ?? entity).position);
        if (EntityPlaceChecker.TryFindVisiblePositionNear(entity, start, SearchRadius, out var cell))
            await Carry(entity, cell.ToVector2());
    }

    /// <summary>Moves the entity together with the camera. Meanwhile, the player can already confirm the destination, or cancel.</summary>
    async Task Carry(PlayerEntityBehaviour entity, Vector2 destination)
    {
        var world = WorldController.Instance!;
        using var busy = world.Lock();
        OfferPosition(destination);
        using (Carrying.Lock())
            await world.MoveCamera(FieldSpace.ToWorld(destination - entity.position), onUpdate: step =>
            {
                if (Entity == entity)
                    entity.Object.Position += step;
            });
        if (Entity != entity)
            return;
        // The camera may have stopped earlier, for example at the edge of the land.
        entity.position = destination;
        CheckFit();
    }
}
