using Corvane.Farm;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>Takes pictures of the river, which are the background of screens with ships and planes.</summary>
static class RiverPhoto
{
    /// <summary>Takes a picture of the river at its usual water level, without the <see cref="Wildlife"/> and the objects of tales.</summary>
    /// <param name="cell">The centre of the picture, in cells.</param>
    /// <param name="size">Half the height of the picture, in world units.</param>
    /// <param name="hidden">Further objects that are left out of the picture.</param>
    public static RenderTarget Take(Vector2 cell, float size, params IEnumerable<SceneObject> hidden)
    {
        // Boats that belong to tales would be visible behind the screen's own boats.
        var taleObjects = GameSceneTales.Get()?.Entities.Select(entity => entity.Object) ?? [];
        var terrain = TerrainWorldComponent.Get();
        var currentLevel = terrain?.State ?? TerrainType.Default;
        SceneObject[] leftOut = [.. hidden.Concat(taleObjects).Append(terrain?.wildlife?.Object).OfType<SceneObject>().Where(item => item.Active)];
        return Cameras.Instance!.TakePhoto(FieldSpace.ToWorld(cell), size, change: () =>
        {
            Change(showsAll: false, TerrainType.Default);
            return () => Change(showsAll: true, currentLevel);
        });

        void Change(bool showsAll, TerrainType waterLevel)
        {
            foreach (var item in leftOut)
                item.Active = showsAll;
            terrain?.SetState(waterLevel);
        }
    }
}
