/*
 * Loads or creates town scenes that aren't playing, in which drawers keep a preview object for
 * each lot or tale object, and checks that these follow changes of the data within a few frames.
 * The tests edit shared configuration instead of copies: they change the record of one house, or
 * swap the array of lots through SetSlots. Dispose puts the town's data back for later tests. Lot
 * and Previews ask the drawers anew at each use, whereas a local variable keeps the old object
 * even after it is destroyed.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests the previews of the town's lots that developers see while they edit the town.</summary>
public sealed class CityPreviewTests : IDisposable
{
    readonly TestApp _app = StreetApp.Start();
    /// <summary>
    /// The town's own array, kept to be put back later. Tests must pass a new array to SetSlots to
    /// leave lots out, and not edit this one.
    /// </summary>
    readonly Variant<CitySlotInstanceData>[] _slots;
    readonly CitySlotInstanceData _house;

    public CityPreviewTests()
    {
        _app.Await(Task.WhenAll(ScriptableSingleton.LoadAllAsync(), Initialization.LoadConfigs()));
        _slots = CityData.Owner!.slots;
        _house = GameData.All<CitySlotInstanceData>().Single(lot => lot.name == "lilyHouse");
    }

    /// <summary>Restores the data of the town, which other tests use.</summary>
    public void Dispose()
    {
        (_house.flip, _house.district) = (false, CityData.Owner!.districts[0]);
        // Comes after the house has its old district again, so that the update of the town's data
        // already works with it.
        SetSlots(_slots);
        _app.Dispose();
    }

    [Fact]
    public void PreviewShowsEachLotInItsDistrict()
    {
        var town = _app.Await(App.Scenes.LoadAsync(CitySlotPreviewDrawer.Town, isPlaying: false));
        _app.Frames(2);
        Assert.Equal(_slots.Length, Previews.Length);
        var lot = Lot!;
        // Before any edit, the house is in district 0 and isn't mirrored, which are also the
        // values that Dispose restores.
        Assert.Equal((0, new(9.5f, 0, 3.4f), 1), (lot.district!.Id, lot.Object.WorldPosition, lot.Object.Scale.X));
        Assert.True(lot.Object.IsBelow(lot.district));
        // The view loads in the background, so its arrival takes an unknown number of frames.
        _app.Until(() => lot.viewPreview != null);

        _house.flip = true;
        _house.previewAsset = new() { guid = "lilyHouse2" };
        _app.Frames(2);
        Assert.Equal(-1, lot.Object.Scale.X);
        _app.Until(() => lot.viewPreview?.Name == "lilyHouse2");
        // The old view must be gone once the new one is there. Apart from children whose names
        // start with "Area", only one may remain.
        Assert.Single(lot.Children, part => !part.Name.StartsWith("Area"));

        _house.district = CityData.Owner!.districts[1];
        // The same array is set again because this also updates the town's data, which the changed
        // district needs.
        SetSlots(_slots);
        _app.Frames();
        // A flip or a new view changes the existing preview, but a new district replaces it. So
        // the old object is destroyed, and Lot finds another one.
        Assert.True(lot.IsDestroyed);
        Assert.Equal(1, Lot!.district!.Id);

        SetSlots([.. _slots.Where(slot => slot.item != _house)]);
        _app.Frames();
        Assert.Equal((null, _slots.Length - 1), (Lot, Previews.Length));

        _app.Await(town.UnloadAsync());
        Assert.Empty(Previews);
    }

    [Fact]
    public void PreviewShowsTheObjectsOfTales()
    {
        var tale = GlobalConfigs.Instance.tales.labStory!;
        var gate = new TaleEntityData { view = new() { guid = "riverGate" }, position = new(-6, 0, 10) };
        (tale.enabled, tale.elements) = (true, [gate]);
        tale.Init();
        _app.Await(App.Scenes.LoadAsync(CitySlotPreviewDrawer.Town, isPlaying: false));
        _app.Frames();
        var preview = TaleEntityPreviewDrawer.GetPreview(gate)!;
        // The preview negates Z: the position (-6, 0, 10) in the data becomes (-6, 0, -10) in the
        // scene.
        Assert.Equal(new Vector3(-6, 0, -10), preview.Object.WorldPosition);
        _app.Until(() => preview.viewPreview != null);

        (tale.enabled, tale.elements) = (false, []);
        _app.Frames();
        Assert.True(preview.IsDestroyed);
    }

    [Fact]
    public void ExistingPreviewsAreReused()
    {
        var preview = new CitySlotPreview();
        ((EntityPreview)preview).source = _house;
        // The preview already has its source when the drawer receives it as a child, so the drawer
        // can recognize the house's lot instead of creating a second preview.
        var drawer = new CitySlotPreviewDrawer { Children = [preview] };
        App.Scenes.Create("Town", isPlaying: false).Add(drawer);
        _app.Frames();
        Assert.Same(preview, Lot);
        // The scene has no districts, so all previews are descendants of the object that creates them.
        Assert.Equal(_slots.Length, drawer.Object.AllBelow<CitySlotPreview>().ToArray().Length);
    }

    [Fact]
    public void RunningGameHasNoPreviews()
    {
        // Unlike in the other tests, isPlaying isn't set to false here, so the scene counts as a
        // running game.
        var drawer = App.Scenes.Create("Town").Add(new CitySlotPreviewDrawer());
        _app.Frames(2);
        Assert.Empty(drawer.Children);
        Assert.Empty(Previews);
    }

    [Fact]
    public void PreviewCanShowTheFenceOfAConstructionSite()
    {
        App.Scenes.Create("Town", isPlaying: false).Add(new CitySlotPreviewDrawer());
        _app.Frames();
        var lot = Lot!;
        lot.SetWallActive(true);
        var fence = lot.Object.GetBelow<EntityWallPreview>()!;
        // The fence's object exists before its mesh, so the test waits until there are vertices.
        _app.Until(() => fence.Object.Get<MeshRenderer>()?.Mesh is { VertexCount: > 0 });
        // While the scaffolding is being edited, the fence stays visible even when it is switched
        // off. It is only hidden by the next call after editing has ended.
        lot.editScaffolding = true;
        lot.SetWallActive(false);
        Assert.True(fence.Object.Active);
        lot.editScaffolding = false;
        lot.SetWallActive(false);
        Assert.False(fence.Object.Active);
    }

    [Fact]
    public void EditedDistrictOutlineIsRebuiltAndStaysHidden()
    {
        _app.Await(App.Scenes.LoadAsync(CitySlotPreviewDrawer.Town, isPlaying: false));
        var area = App.Scenes.Loaded[0].Get<CityDistrictArea>()!;
        Assert.False(area.Object.Get<MeshRenderer>()!.Enabled);
        area.SetPoints([]);
        area.DoValidate();
        // Even without points, the rebuilt collider has a mesh. Its size along Z is compared to
        // three decimal places.
        Assert.Equal(2, area.Collider.Mesh!.Bounds.Size.Z, 3);
    }

    /// <summary>
    /// Null when the house has no preview, for example after its lot was removed from the town.
    /// </summary>
    CitySlotPreview? Lot => CitySlotPreviewDrawer.GetPreview(_house);

    static EntityPreview[] Previews => [.. EntityPreviewDrawer.GetPreviews<CitySlotInstanceData>()];

    static void SetSlots(Variant<CitySlotInstanceData>[] slots)
    {
        CityData.Owner!.slots = slots;
        // The update is called on the first lot, so the array must not be empty and its first
        // entry needs an item.
        slots[0].item!.UpdateCityData();
    }
}
