using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A part of the town that is unlocked as a whole. Until then, a click anywhere on its ground opens the <see cref="UnlockDistrictScreen"/>.</summary>
public sealed class CityDistrictBehaviour : EntityBehaviour, IPlayerCityBehaviour
{
    /// <summary>The height of <see cref="Area"/> above the ground, in world units. Surfaces at the same height would flicker.</summary>
    const float AreaHeight = .07f;

    public CityDistrictBehaviour(CityDistrictData data)
    {
        Data = data;
        Id = data.Id;
        var land = LandData.Instance.districts.FirstOrDefault(entry => entry.district.Equals(data));
        var corners = Array.ConvertAll(land?.outline ?? [], FieldSpace.ToWorld);
        Area = new(AddControlPoints(corners), isSandy: land?.isSandy == true) { Object = { Position = new(0, AreaHeight, 0) } };
        Children = [Area];
        if (corners.Length > 0)
            ui.CenterOffset = (corners.Aggregate(Vector3.Min) + corners.Aggregate(Vector3.Max)) / 2;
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

    /// <summary>Whether the player can unlock the district now. The items for the price may still be missing.</summary>
    public bool CanOpen => IsOffered && Data.GetRequirement() is null;

    /// <summary>The extent of the district on the ground, as a box without height.</summary>
    public Bounds Bounds => Area.Collider.Mesh?.Bounds.ToFlat() ?? default;

    public Vector3 Center => Object.WorldPosition + ui.CenterOffset;

    /// <summary>The sign, which shows a lock while a requirement is unmet. Only the next district has one.</summary>
    public DistrictTooltip? Tooltip { get; private set; }

    /// <summary>The highest priority while the district is locked, so that it receives all clicks on its ground. Afterwards, it can't be tapped.</summary>
    public override int tapPriority => Unlocked ? IDefaultTapHandler.Untappable : int.MaxValue;

    /// <summary>Whether this is the next district, and this version of the game already allows the player to unlock it.</summary>
    bool IsOffered => IsNextDistrict && !Data.locked;

    public override LString GetName() => Data.caption;

    public void ShowTooltip()
    {
        if (Tooltip.Alive() != null || !IsOffered)
            return;
        Tooltip = ui.AddUI(new DistrictTooltip(), height: .3f);
        UpdateTooltip();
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
        bool isAccepted = await ScreenController.Screen<UnlockDistrictScreen>().Show(this).WaitForResult<UnlockDistrictScreen, bool>();
        if (isAccepted)
            await new PlayerCity.UnlockDistrict { districtIndex = Id };
    }

    void UpdateView()
    {
        Area.SetVisible(!Unlocked);
        Area.IsNext = IsOffered;
        Area.Collider.Enabled = !Unlocked;
    }

    void UpdateTooltip() => Tooltip.Alive()?.SetLocked(Data.GetRequirement() is not null);

    void OnCityChanged()
    {
        if (Data.locked)
            return;
        if (Unlocked)
        {
            ShowUnlocked();
            return;
        }
        UpdateView();
        UpdateTooltip();
        // Only the next district has a sign, so only one district starts the tutorial.
        if (Tooltip.Alive() != null && BuyDistrictTutorial.IsDue)
            AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Uncovers the district, and gives the next one a sign. Also stops following the town, because an unlocked district doesn't change.</summary>
    void ShowUnlocked()
    {
        PlayerCity.Changed -= OnCityChanged;
        Inventory.LevelObserver.Changed -= UpdateTooltip;
        Tooltip.Alive()?.Close();
        UpdateView();
        GameScenePlayerCity.Get(Scene)?.GetDistrict(NextDistrictId)?.ShowTooltip();
        PlayUnlockScenario().Forget();
    }

    async Task PlayUnlockScenario()
    {
        // Waits until the lots have opened their tooltips, because a scenario hides only the tooltips that are open when it starts.
        await 0f;
        await Scenario.Start(Data.unlockScenario);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Adds a control point before and after each corner, which <see cref="CityDistrictArea"/> needs. They keep the sides straight.</summary>
    static Vector3[] AddControlPoints(Vector3[] corners)
    {
        return [.. corners.SelectMany((corner, i) => (Vector3[])[Towards(corner, i + corners.Length - 1), corner, Towards(corner, i + 1)])];

        Vector3 Towards(Vector3 corner, int neighbour) => Vector3.Lerp(corner, corners[neighbour % corners.Length], 1 / 3f);
    }
}
