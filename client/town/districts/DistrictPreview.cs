using Corvane.Gui;

namespace Corvane.Town;

/// <summary>Takes pictures of locked districts as if everything in them were built.</summary>
static class DistrictPreview
{
    /// <summary>The height of the land in the picture, in world units.</summary>
    const float SeenHeight = 8;

    /// <summary>The maximum distance from the centre of a lot to the edge of its building, in world units.</summary>
    const float HouseSize = 2.5f;

    static GameScenePlayerCity Town => GameScenePlayerCity.Get()!;

    /// <summary>Takes the picture of a district. Completes when its future buildings have loaded.</summary>
    public static async Task TakePhoto(LandPhoto photo, CityDistrictBehaviour district)
    {
        float seenWidth = SeenHeight * photo.Rect.Size.X / photo.Rect.Size.Y;
        SceneObject[] buildings = await BuildAround(district.Center, new(seenWidth, SeenHeight));
        photo.Take(district.Center, SeenHeight, () => Show(buildings));
    }

    /// <summary>Creates the buildings on all locked lots in an area. They are invisible until <see cref="Show"/> is called.</summary>
    static Task<SceneObject[]> BuildAround(Vector3 center, Vector2 seen)
    {
        var view = Cameras.Instance!.TerrainCamera.Object;
        var reach = seen / 2 + new Vector2(HouseSize);
        return Task.WhenAll(
            from lot in Town.GetSlots<CitySlotBehaviour>()
            where !lot.District.Unlocked
            let offset = lot.Object.WorldPosition - center
            where MathF.Abs(Vector3.Dot(offset, view.Right)) < reach.X && MathF.Abs(Vector3.Dot(offset, view.Up)) < reach.Y
            select BuildOn(lot));
    }

    static async Task<SceneObject> BuildOn(CitySlotBehaviour lot)
    {
        var building = await App.Assets.BuildAsync(lot.slotData.mainView.guid);
        building.Active = false;
        if (lot.sceneSlot.flip)
            building.Scale *= new Vector3(-1, 1, 1);
        return lot.Object.AddChild(building);
    }

    /// <summary>Shows the future buildings. Hides the current ones in locked districts, and the translucent cover of the ground there.</summary>
    /// <returns>An action that restores the real town and destroys the buildings.</returns>
    static Action Show(SceneObject[] buildings)
    {
        SceneObject[] lots = [.. from lot in Town.GetSlots<CitySlotBehaviour>()
            where !lot.District.Unlocked
            let seen = lot.View.Alive()?.Object
            where seen is { Active: true }
            select seen];
        CityDistrictArea[] areas = [.. from district in Town.Districts where !district.Unlocked select district.Area];
        Change(isFuture: true);
        return () =>
        {
            Change(isFuture: false);
            foreach (var building in buildings)
                building.Destroy();
        };

        void Change(bool isFuture)
        {
            foreach (var area in areas)
                area.SetVisible(!isFuture);
            foreach (var lot in lots)
                lot.Active = !isFuture;
            foreach (var building in buildings)
                building.Active = isFuture;
        }
    }
}
