namespace Corvane.Town;

/// <summary>A closed part of the town as it will be one day, with all that can stand on its lots: for its picture.</summary>
sealed class FutureDistrict
{
    readonly SceneObject[] _buildings;

    FutureDistrict(SceneObject[] buildings) => _buildings = buildings;

    static GameScenePlayerCity Town => GameScenePlayerCity.Get()!;

    /// <summary>Nobody sees it before it is shown.</summary>
    public static async Task<FutureDistrict> Build(CityDistrictBehaviour district) => new(await Task.WhenAll(
        from lot in Town.GetSlots<CitySlotBehaviour>()
        where lot.District == district
        select BuildOn(lot)));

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
