using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A part of the town that is unlocked as a whole. Until then, a click anywhere on its ground offers to unlock it.</summary>
public sealed class CityDistrictBehaviour : EntityBehaviour, IPlayerCityBehaviour
{
    /// <summary>The height of <see cref="Area"/> above the ground, in world units. Surfaces at the same height would flicker.</summary>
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

    /// <summary>The visible ground of the district while it is locked.</summary>
    public CityDistrictArea Area { get; }

    /// <summary>The index of the district in the order of unlocking, starting from 0.</summary>
    public int Id { get; }

    /// <summary>Whether the player has unlocked the district. False during a restart, when there is no profile.</summary>
    public bool Unlocked => PlayerCity.InstanceReadonly?.IsDistrictUnlocked(Id) == true;

    public static int NextDistrictId => PlayerCity.InstanceReadonly.lastDistrict + 1;

    public bool IsNextDistrict => Id == NextDistrictId;

    /// <summary>Whether this is the next district, and all requirements for unlocking it are met. The player may still lack the items for the price.</summary>
    public bool CanOpen => IsNextDistrict && !Data.locked && Data.GetRequirement() is null;

    /// <summary>The extent of the district on the ground, as a box without height.</summary>
    public Bounds Bounds => Area.Collider.Mesh?.Bounds.ToFlat() ?? default;

    public Vector3 Center => Object.WorldPosition + ui.CenterOffset;

    public DistrictTooltip? Tooltip { get; private set; }

    /// <summary>The highest priority while the district is locked, so that it receives all clicks on its ground. Afterwards, it can't be tapped.</summary>
    public override int tapPriority => Unlocked ? IDefaultTapHandler.Untappable : int.MaxValue;

    public override LString GetName() => Data.caption;

    /// <summary>Shows the district's sign if this is the next district that the player can unlock. Otherwise does nothing.</summary>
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

    /// <summary>Updates the sign, which shows a lock while a requirement is unmet.</summary>
    void UpdateTooltip() => Tooltip.Alive()?.SetLocked(Data.GetRequirement() is not null);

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
        PlayUnlockScenario().Forget();
    }

    async Task PlayUnlockScenario()
    {
        // Waits until the lots have created their signs, because a scenario hides only the signs that exist when it starts.
        await 0f;
        await Scenario.Start(Data.unlockScenario);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Creates an outline for <see cref="CityDistrictArea"/>, with straight lines between the corners.</summary>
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
