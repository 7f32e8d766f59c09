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
        try
        {
            entity.Init(data);
            if (!EntityPlaceChecker.TryFindPositionNear(entity, MathUtils.Round(world.CameraController.Focus), SearchRadius, out var free))
                return null;
            entity.position = free.ToVector2();
            await entity.ReplaceView(data.view.guid);
            world.BringIntoView(entity);
            return await MainScreen.Instance!.EditEntity(entity, default);
        }
        finally
        {
            entity.DestroyObject();
        }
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
