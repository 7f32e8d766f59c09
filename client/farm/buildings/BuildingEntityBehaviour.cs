using Corvane.Gui.Shell;
using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A building of the farm: first a building site with a timer, then what it was built for.</summary>
public class BuildingEntityBehaviour : PlayerEntityBehaviour, ISpeedable
{
    Timer? _constructTimer;

    public BuildingEntityBehaviour() => Sign = new(this);

    public PlayerBuilding? profileBuilding => profileEntity as PlayerBuilding;

    /// <summary>The land that it stands on.</summary>
    public ExpansionBehaviour? Expansion { get; private set; }

    public bool IsBuilt => profileBuilding is not { IsBuilt: false };

    public bool Unlocked => Expansion?.Unlocked != false;

    public bool UnlockedAndBuilt => Unlocked && IsBuilt;

    public bool BuildInProgress => profileBuilding is { BuildInProgress: true };

    public bool CanFinishBuild => BuildInProgress && profileBuilding!.stepTime.Passed;

    public override int tapPriority => Unlocked ? base.tapPriority : IDefaultTapHandler.Untappable;

    string ConstructView => $"buildingSite{Math.Clamp((int)Data.sizeX, 1, 5)}";

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(profileBuilding!.stepTime);

    public async Task<bool> DoSpeedup()
    {
        using var busy = Lock();
        if (!await UserGlobal.SendRequestIfEnough(GetSpeedupCost(), new PlayerMap.SpeedupBuildingStepRequest { id = SceneId }, LocationType.Farm, profileBuilding!.stepTime))
            return false;
        UpdateConstructView();
        Changed();
        return true;
    }

    /// <summary>Ends a step of the construction, or begins one.</summary>
    public async Task Build()
    {
        using var busy = Lock();
        var response = await new PlayerMap.BuildBuildingStepRequest { id = SceneId };
        ItemStack[] rewards = [.. response.rewards ?? []];
        using (new FakeStack(rewards).Fly())
        {
            if (IsBuilt)
                await ShowBuilt();
            else
            {
                SoundConfig.C.startConstructEvent.PlayOnceInDefault();
                UpdateConstructView();
            }
            Changed();
        }
        ShowReward(rewards);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>What waits for the player here.</summary>
    protected EntitySign Sign { get; }

    protected override void OnSetup()
    {
        if (!IsBuilt && profileBuilding!.buildDuration.IsZero)
            Build().Forget();
    }

    protected override async Task OnSpawn()
    {
        Expansion = GameScenePlayerMap.Get(Scene)?.GetExpansion(base.position);
        if (!IsBuilt)
            await ReplaceView(ConstructView);
        await base.OnSpawn();
        if (IsBuilt)
            OnBuilt();
        else
            UpdateConstructView();
    }

    protected override void OnDespawn()
    {
        _constructTimer?.Stop();
        base.OnDespawn();
    }

    /// <summary>It is ready for use: at once, or when its construction has ended.</summary>
    protected virtual void OnBuilt() { }

    protected virtual void OnTapBuilt() { }

    protected sealed override async Task OnTap()
    {
        PlayTapSound();
        View.Alive()?.PlayClickAnim();
        if (IsBuilt)
            OnTapBuilt();
        else if (!BuildInProgress || CanFinishBuild)
            await Build();
        else
            SpeedupTooltip.Show(this, View!.Bounds.Max.Y + .3f, Data.icon.guid, Data.caption,
                () => profileBuilding is { IsBuilt: false } site ? (site.stepTime, site.buildDuration) : null, this);
    }

    /// <summary>A sign says when the house is ready.</summary>
    void UpdateConstructView()
    {
        _constructTimer?.Stop();
        if (IsBuilt || !BuildInProgress)
            return;
        if (!CanFinishBuild)
        {
            _constructTimer = Timer.SetTimeout(UpdateConstructView, profileBuilding!.stepTime);
            return;
        }
        Sign.Show(Data.icon.guid, View!.Bounds.Max.Y + .2f);
    }

    /// <summary>Takes the scaffolding down.</summary>
    async Task ShowBuilt()
    {
        Sign.Show(null);
        if (View.Alive() is { } site)
            await site.Object.GetOrAdd<ContructFinishView>().Hide();
        if (!await ReplaceView(Data.view.guid))
            return;
        View.Alive()?.FadeIn();
        OnBuilt();
    }
}
