namespace Corvane.Town;

/// <summary>Shows a locked district as if everything in it were built, for the preview on the screen that unlocks the district.</summary>
sealed class DistrictPreview
{
    /// <summary>The maximum distance from the centre of a lot to the edge of its building, in world units.</summary>
    const float HouseSize = 2.5f;

    readonly SceneObject[] _buildings;

    DistrictPreview(SceneObject[] buildings) => _buildings = buildings;

    static GameScenePlayerCity Town => GameScenePlayerCity.Get()!;

    /// <summary>Creates the buildings on all locked lots in an area around a district. They are invisible until <see cref="Show"/> is called.</summary>
    public static async Task<DistrictPreview> Build(CityDistrictBehaviour district, Vector2 seen)
    {
        var view = Cameras.Instance!.TerrainCamera.Object;
        var reach = seen / 2 + new Vector2(HouseSize);
        return new(await Task.WhenAll(
            from lot in Town.GetSlots<CitySlotBehaviour>()
            where !lot.District.Unlocked
            let offset = lot.Object.WorldPosition - district.Center
            where MathF.Abs(Vector3.Dot(offset, view.Right)) < reach.X && MathF.Abs(Vector3.Dot(offset, view.Up)) < reach.Y
            select BuildOn(lot)));
    }

    /// <summary>Shows the future buildings. Hides the current ones in locked districts, and the translucent cover of the ground there.</summary>
    /// <returns>An action that restores the real town and destroys the buildings.</returns>
    public Action Show()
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
            foreach (var building in _buildings)
                building.Destroy();
        };

        void Change(bool isFuture)
        {
            foreach (var area in areas)
                area.SetVisible(!isFuture);
            foreach (var lot in lots)
                lot.Active = !isFuture;
            foreach (var building in _buildings)
                building.Active = isFuture;
        }
    }

    static async Task<SceneObject> BuildOn(CitySlotBehaviour lot)
    {
        var building = await App.Assets.BuildAsync(lot.slotData.mainView.guid);
        building.Active = false;
        if (lot.sceneSlot.flip)
            building.Scale *= new Vector3(-1, 1, 1);
        return lot.Object.AddChild(building);
    }
}
