using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Network;
using Corvane.World;

namespace Corvane.Shell;

// The player moves what stands on the farm, or gives something new its place.
public static partial class UserGlobal
{
    /// <summary>How far around the middle of the view a free place is looked for, in cells.</summary>
    const int SearchRadius = 50;

    /// <summary>Lets the player choose a place for something that doesn't stand on the farm yet.</summary>
    /// <returns>Null when they changed their mind, or the farm is full.</returns>
    public static async Task<EntityPositionUpdate?> PlaceEntity(PlayerEntityData data)
    {
        var world = WorldController.Instance!;
        var entity = world.Home!.PlayerMap.Object.AddChild(new PlayerEntityBehaviour());
        EntityPositionUpdate? place = null;
        try
        {
            entity.Init(data);
            if (!EntityPlaceChecker.TryFindPositionNear(entity, MathUtils.Round(world.CameraController.Focus), SearchRadius, out var free))
                return null;
            entity.position = free.ToVector2();
            await entity.ReplaceView(data.view.guid);
            world.BringIntoView(entity);
            return place = await MainScreen.Instance!.EditEntity(entity, default);
        }
        finally
        {
            if (place == null)
                entity.DestroyObject();
            else
                LeaveToSuccessor(entity).Forget();
        }
    }

    /// <summary>What was chosen stays to be seen until the thing itself stands there, or has turned out not to come.</summary>
    static async Task LeaveToSuccessor(PlayerEntityBehaviour entity)
    {
        double end = App.Clock.Now + 1;
        await Wait.Until(() => entity.IsDestroyed || App.Clock.Now >= end || WorldController.Instance?.Home?.PlayerMap.GetEntity(entity.position) is { View: not null });
        entity.DestroyObject();
    }

    /// <summary>Lets the player move something on the farm. When they change their mind, it goes back to its place.</summary>
    public static async Task EditEntityFull(PlayerEntityBehaviour entity)
    {
        using var busy = entity.Lock();
        entity.SetEditing(true);
        try
        {
            if (await MainScreen.Instance!.EditEntity(entity, new(startGesture: true)) is { } place)
                await new PlayerMap.EditEntityRequest { id = entity.SceneId, x = place.x, y = place.y, flip = place.flip, grass = place.grass ?? [] };
        }
        finally
        {
            // Its cells are taken again only where the profile has it.
            if (entity.Alive() is { Spawned: true })
            {
                entity.ResetToProfile();
                entity.SetEditing(false);
            }
        }
    }
}
