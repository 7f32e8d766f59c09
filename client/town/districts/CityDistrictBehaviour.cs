using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A part of the town that opens as a whole. Until then a tap anywhere on its ground is for it.</summary>
public sealed class CityDistrictBehaviour : EntityBehaviour, IPlayerCityBehaviour
{
    /// <summary>Over the ground, so that both can be told apart.</summary>
    const float AreaHeight = .07f;

    public CityDistrictBehaviour(CityDistrictData data)
    {
        (Data, Id) = (data, data.Id);
        var land = LandData.Instance.districts.FirstOrDefault(entry => entry.district.Equals(data));
        var outline = land?.outline ?? [];
        Area = new(CreateOutline(outline), isSandy: land?.isSandy == true) { Object = { Position = new(0, AreaHeight, 0) } };
        Children = [Area];
        if (outline.Length > 0)
            ui.CenterOffset = FieldSpace.ToWorld((outline.Aggregate(Vector2.Min) + outline.Aggregate(Vector2.Max)) / 2);
    }

    public CityDistrictData Data { get; }

    /// <summary>Its ground.</summary>
    public CityDistrictArea Area { get; }

    /// <summary>Its number, from 0 in the order in which districts open.</summary>
    public int Id { get; }

    /// <summary>While the game starts anew, nothing is open.</summary>
    public bool Unlocked => PlayerCity.InstanceReadonly?.IsDistrictUnlocked(Id) == true;

    public static int NextDistrictId => PlayerCity.InstanceReadonly.lastDistrict + 1;

    public bool IsNextDistrict => Id == NextDistrictId;

    /// <summary>Only its price is missing.</summary>
    public bool CanOpen => IsNextDistrict && !Data.locked && Data.GetRequirement() is null;

    /// <summary>Flat.</summary>
    public Bounds Bounds => Area.Collider.Mesh?.Bounds.ToFlat() ?? default;

    /// <summary>In the world.</summary>
    public Vector3 Center => Object.WorldPosition + ui.CenterOffset;

    public DistrictTooltip? Tooltip { get; private set; }

    /// <summary>It takes every tap that meets its ground, and none any more once it is open.</summary>
    public override int tapPriority => Unlocked ? IDefaultTapHandler.Untappable : int.MaxValue;

    public override LString GetName() => Data.caption;

    /// <summary>Only over the one that opens next.</summary>
    public void ShowTooltip()
    {
        if (Tooltip.Alive() != null || !IsNextDistrict || Data.locked)
            return;
        Tooltip = ui.AddUI(new DistrictTooltip(), .3f);
        Tooltip.SetLocked(Data.GetRequirement() is not null);
        Tooltip.Show(this).Forget();
    }

    protected override async Task OnSpawn()
    {
        Area.UpdateMesh();
        UpdateView();
        if (!Unlocked)
        {
            OwnWhileSpawned(PlayerCity.Follow(OnCityChanged));
            OwnWhileSpawned(Inventory.LevelObserver.Follow(UpdateTooltip));
            ShowTooltip();
        }
        await base.OnSpawn();
    }

    protected override async Task OnTap()
    {
        if (Data.locked || Unlocked)
            return;
        using var busy = Lock();
        if (await ScreenController.Screen<UnlockDistrictScreen>().Show(this).WaitForResult<UnlockDistrictScreen, bool>())
            await new PlayerCity.UnlockDistrict { districtIndex = Id };
    }

    void UpdateView()
    {
        Area.SetVisible(!Unlocked);
        Area.IsNext = IsNextDistrict && !Data.locked;
        Area.Collider.Enabled = !Unlocked;
    }

    /// <summary>What was missing may be there now.</summary>
    void UpdateTooltip()
    {
        if (Tooltip.Alive() is { } tooltip)
            tooltip.SetLocked(Data.GetRequirement() is not null);
    }

    void OnCityChanged()
    {
        if (Data.locked)
            return;
        if (!Unlocked)
        {
            UpdateView();
            if (Tooltip.Alive() == null)
                return;
            UpdateTooltip();
            if (BuyDistrictTutorial.IsDue)
                AutoScreenSystem.TryShowScreens().Forget();
            return;
        }
        PlayerCity.Changed -= OnCityChanged;
        Inventory.LevelObserver.RemoveAction(UpdateTooltip);
        Tooltip.Alive()?.Close();
        UpdateView();
        GameScenePlayerCity.Get(Scene)?.GetDistrict(NextDistrictId)?.ShowTooltip();
        TellOpening().Forget();
    }

    /// <summary>Those who have waited behind the fence come out.</summary>
    async Task TellOpening()
    {
        // A scene hides the signs that are there when it begins, and the lots put theirs up just now.
        await 0f;
        await Scenario.Start(Data.unlockScenario);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Straight lines from corner to corner, in offsets from the town's middle.</summary>
    static Vector3[] CreateOutline(Vector2[] corners)
    {
        var points = new Vector3[3 * corners.Length];
        for (int i = 0; i < corners.Length; i++)
        {
            var corner = FieldSpace.ToWorld(corners[i]);
            points[3 * i] = Vector3.Lerp(corner, FieldSpace.ToWorld(corners[(i + corners.Length - 1) % corners.Length]), 1 / 3f);
            points[3 * i + 1] = corner;
            points[3 * i + 2] = Vector3.Lerp(corner, FieldSpace.ToWorld(corners[(i + 1) % corners.Length]), 1 / 3f);
        }
        return points;
    }
}
