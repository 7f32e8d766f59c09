using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Story;

// Chooses the next tale when no other one is running, and starts it. The player may log out in the meantime, which IsGone tells.
public sealed partial class GameSceneTales
{
    /// <summary>The tales whose requirements the player doesn't meet yet.</summary>
    readonly List<TaleData> _pendingTales = [];

    /// <summary>The tale that starts automatically as soon as the player isn't busy, or null.</summary>
    public TaleData? NextTale { get; private set; }

    public bool HasNextTale => NextTale is not null;

    /// <summary>The locked tale with the lowest required level, or null. Only valid while no tale is running.</summary>
    public TaleData? FirstPendingTale => _pendingTales.MinBy(tale => tale.level);

    /// <summary>The tale announced when another one ends: the uncompleted one with the lowest required level, locked or not. Null after the last.</summary>
    static TaleData? FollowingTale => UncompletedTales.MinBy(tale => tale.level);

    static IEnumerable<TaleData> UncompletedTales => TaleData.AllEnabled.Where(tale => !Module.IsComplete(tale));

    /// <summary>Starts the next tale: adds its objects to the world, plays its first scenario, and gives the player the first items.</summary>
    public async Task StartNextTale()
    {
        if (NextTale is not { } tale)
            return;
        var response = await new Tales.StartTale { id = tale };
        ItemStack[] items = [.. response.rewards ?? []];
        NextTale = null;
        // The player already has the items, but the counters leave them out until they appear after the scenario.
        using (new FakeStack(items).Fly())
        {
            await ChangeRiver(tale, TerrainType.ShallowWater);
            if (IsGone)
                return;
            await ScreenController.LeaveFor(() => Begin(tale));
        }
        if (!IsGone)
            DropSystem.Drop(items, WorldController.Instance!.CameraController.WorldFocus);
    }

    async Task Begin(TaleData tale)
    {
        await SpawnEntities(tale);
        if (IsGone)
            return;
        StartTale(tale);
        await StartScenario(tale.startScenario, ScenarioType.StartTale, tale);
    }

    /// <summary>Waits until the player meets the requirements of another tale. Called when no tale is running.</summary>
    void WaitNextTaleStart()
    {
        foreach (var tale in UncompletedTales)
            WaitTaleStart(tale);
    }

    /// <summary>Makes a tale the next one as soon as its requirements are met, which may be now. Does nothing if it is already pending.</summary>
    void WaitTaleStart(TaleData tale)
    {
        if (_pendingTales.Contains(tale))
            return;
        _pendingTales.Add(tale);
        var requirements = Await.GetAwaiter(tale);
        requirements.OnCompleted(OnUnlocked);
        Own(() => requirements.Cancel(OnUnlocked));

        void OnUnlocked()
        {
            _pendingTales.Remove(tale);
            // The first unlocked tale starts. Others are ignored while it is running or about to start: WaitNextTaleStart finds them again after its end.
            if (ActiveTale is null)
                NextTale ??= tale;
        }
    }
}
