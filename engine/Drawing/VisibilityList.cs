/*
 * Tests the areas' spheres against their cameras' frustums and passes the results to
 * VisibilityArea.Update, whose callbacks may change the list meanwhile.
 */
namespace Engine;

/// <summary>All <see cref="VisibilityArea"/>s that are running (<see cref="Component.IsRunning"/>).</summary>
sealed class VisibilityList
{
    readonly List<VisibilityArea> _areas = [];

    public void Add(VisibilityArea area) => _areas.Add(area);

    public void Remove(VisibilityArea area) => _areas.Remove(area);

    public void Update()
    {
        Camera? last = null;
        Frustum frustum = default;
        // Backwards, because an area may remove itself during its update.
        for (int i = _areas.Count - 1; i >= 0; i--)
        {
            // One callback may remove several areas: if three of five go at i = 4, two remain, and
            // 3 and 2 are skipped.
            if (i >= _areas.Count)
                continue;
            var area = _areas[i];
            var camera = area.Camera.Alive() ?? App.Graphics.MainCamera;
            // Consecutive areas with the same camera share one frustum.
            if (camera != null && camera != last)
                frustum = camera.ViewOf(camera.PixelSize).Frustum;
            last = camera;
            area.Update(camera != null && frustum.Touches(area.Object.ToWorld(area.Offset), area.Radius));
        }
    }
}
