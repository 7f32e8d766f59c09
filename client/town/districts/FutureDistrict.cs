namespace Corvane.Town;

/// <summary>A closed part of the town as it will be one day, with all that can stand on its lots: for its picture.</summary>
sealed class FutureDistrict
{
    /// <summary>Houses reach so far from the middle of their lots.</summary>
    const float HouseSize = 2.5f;

    readonly SceneObject[] _buildings;

    FutureDistrict(SceneObject[] buildings) => _buildings = buildings;

    static GameScenePlayerCity Town => GameScenePlayerCity.Get()!;

    /// <summary>Nobody sees it before it is shown.</summary>
    /// <param name="district">In the middle of the picture. What is seen there of others that are closed is finished, too.</param>
    /// <param name="seen">Of the land in the picture, in units of the world.</param>
    public static async Task<FutureDistrict> Build(CityDistrictBehaviour district, Vector2 seen)
    {
        var view = Cameras.Instance!.TerrainCamera.Object;
        var reach = seen / 2 + new Vector2(HouseSize);
        return new(await Task.WhenAll(
            from lot in Town.GetSlots<CitySlotBehaviour>()
            where !lot.District.Unlocked
            let way = lot.Object.WorldPosition - district.Center
            where MathF.Abs(Vector3.Dot(way, view.Right)) < reach.X && MathF.Abs(Vector3.Dot(way, view.Up)) < reach.Y
            select BuildOn(lot)));
    }

    /// <summary>Lets the land look as if all of it were open. The buildings are gone afterwards.</summary>
    /// <returns>Brings back what is really there.</returns>
    public Action Show()
    {
        SceneObject[] lots = [.. from lot in Town.GetSlots<CitySlotBehaviour>() where !lot.District.Unlocked let seen = lot.View.Alive()?.Object where seen is { Active: true } select seen];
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
