using Corvane.Farm;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>Creates previews of all lots while their scene is edited. If the scene contains districts, the previews become their children.</summary>
public sealed class CitySlotPreviewDrawer : EntityPreviewDrawer<CitySlotInstanceData, CitySlotPreview>
{
    /// <summary>The name of the template that contains the whole town. Load it with <c>isPlaying: false</c>, or the lots' previews aren't drawn.</summary>
    public const string Town = "townLayout";

    CityDistrictBehaviour[] _districts = [];

    [Template(Town)]
    static async Task<CitySlotPreviewDrawer> BuildTown()
    {
        var land = new TerrainWorldComponent { With = [new EditorUpdatableMesh()] };
        await land.Build();
        land.SetState(TerrainType.Default);
        return new()
        {
            Children =
            [
                land,
                await GameSceneStreets.Build(),
                new TaleEntityPreviewDrawer(),
                .. CityData.Instance.districts.Select(district => new CityDistrictBehaviour(district.ToVariant()!))
            ],
        };
    }

    protected override void InternalAwake() => _districts = FindAll<CityDistrictBehaviour>();

    protected override void AddExistingPreviews()
    {
        if (_districts.Length == 0)
            base.AddExistingPreviews();
        foreach (var district in _districts)
            AddExistingPreviews(district.Object);
    }

    protected override void DrawPreviews()
    {
        if (_districts.Length == 0)
            foreach (var slot in CityData.Instance.AllSlots)
                DrawPreview(slot, district: null);
        foreach (var district in _districts)
            foreach (var slot in district.Data.Slots)
                DrawPreview(slot, district);
    }

    void DrawPreview(CitySlotInstanceData slot, CityDistrictBehaviour? district)
    {
        var preview = GetPreview(slot);
        if (preview == null)
        {
            preview = AddNewPreview(slot, district?.Object);
            preview.district = district;
        }
        preview.UpdateView(force: false);
    }
}
