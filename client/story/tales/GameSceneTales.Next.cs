using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Story;

// Chooses the next tale, and starts it. The tales that the player hasn't completed are pending until their requirements are met.
public sealed partial class GameSceneTales
{
    readonly List<TaleData> _pendingTales = [];

    /// <summary>The tale that starts automatically as soon as the player isn't busy, or null.</summary>
    public TaleData? NextTale { get; private set; }

    public bool HasNextTale => NextTale is not null;

    /// <summary>The locked tale with the lowest required level, or null.</summary>
    public TaleData? FirstPendingTale => _pendingTales.MinBy(tale => tale.level);

    /// <summary>The uncompleted tale with the lowest required level, whether its requirements are met or not. Null after the last one.</summary>
    static TaleData? FollowingTale => TaleData.AllEnabled.Where(tale => !Module.IsComplete(tale)).MinBy(tale => tale.level);

    /// <summary>Starts the next tale: adds its objects to the world, plays its first scenario, and gives the player the first items.</summary>
    public async Task StartNextTale()
    {
        if (NextTale is not { } tale)
            return;
        ItemStack[] rewards = [.. (await new Tales.StartTale { id = tale }).rewards ?? []];
        NextTale = null;
        using (new FakeStack(rewards).Fly())
        {
            if (IsAboutRiver(tale))
                await ChangeRiver(TerrainType.ShallowWater);
            if (IsGone)
                return;
            await ScreenController.LeaveFor(() => Begin(tale));
        }
        if (!IsGone)
            DropSystem.Drop(rewards, WorldController.Instance!.CameraController.WorldFocus);
    }

    async Task Begin(TaleData tale)
    {
        await SpawnEntities(tale);
        if (IsGone)
            return;
        StartTale(tale);
        await StartScenario(tale.startScenario, ScenarioType.StartTale, tale);
    }

    void WaitNextTaleStart()
    {
        foreach (var tale in TaleData.AllEnabled.Where(tale => !Module.IsComplete(tale)))
            WaitTaleStart(tale);
    }

    void WaitTaleStart(TaleData tale)
    {
        if (_pendingTales.Contains(tale))
            return;
        _pendingTales.Add(tale);
        var waiting = Await.GetAwaiter(tale);
        if (waiting.IsCompleted)
        {
            OnUnlocked();
            return;
        }
        waiting.OnCompleted(OnUnlocked);
        Own(() => waiting.Cancel(OnUnlocked));

        // While another tale is running or about to start, this tale is ignored. WaitNextTaleStart finds it again after the end of the other one.
        void OnUnlocked()
        {
            _pendingTales.Remove(tale);
            if (ActiveTale is null)
                NextTale ??= tale;
        }
    }
}
