using Corvane.Farm;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>Pictures of the river, for the screens whose ships and planes lie on it.</summary>
static class RiverPhoto
{
    /// <param name="cell">In the middle of the picture.</param>
    /// <param name="size">Half its height, in units of the world.</param>
    /// <param name="hidden">What isn't on it, besides all that moves by itself.</param>
    public static RenderTarget Take(Vector2 cell, float size, params IEnumerable<SceneObject> hidden)
    {
        // Boats that a tale has left there would lie under the screen's own.
        var left = GameSceneTales.Get()?.Entities.Select(thing => thing.Object) ?? [];
        SceneObject[] away = [.. hidden.Concat(left).Append(TerrainWorldComponent.Get()?.wildlife?.Object).OfType<SceneObject>().Where(thing => thing.Active)];
        return Cameras.Instance!.TakePhoto(FieldSpace.ToWorld(cell), size, () =>
        {
            Show(false);
            return () => Show(true);
        });

        void Show(bool isShown)
        {
            foreach (var thing in away)
                thing.Active = isShown;
        }
    }
}
