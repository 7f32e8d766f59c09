/*
 * Draws the debug controls of a round and turns them into awaited Cheat requests for this event's
 * data. The overrides supply the event's requests for cheats that the base class declares. A new
 * level goes from DrawLevel through CheatSetLevel to CheatCreateLevel, which reads the level from
 * the progress once the request is done. A typed streak stays in _cheatStreak until Set is
 * clicked.
 */
using Corvane.Services;

namespace Corvane.Gui.Games;

// Cheats for rounds of the event. Besides the cheats for all rounds, developers can set the winning streak and create any level.
public sealed partial class BlastEventScreen
{
    int _cheatStreak;

    /// <summary>
    /// DebugGUI reads the current level without a null check, so the cheats need one. CurrentLevel
    /// is also null if the event has no progress.
    /// </summary>
    public override bool DebugEnabled => base.DebugEnabled && CurrentLevel != null;

    public Task CheatSetLevel(BlastLevelData level, int complexity) => CheatSetLevel(() => CheatCreateLevel(level, complexity));

    public override void DebugGUI(DebugGui gui)
    {
        gui.Text($"Complexity: {EventProgress.blastLevel!.GetComplexityName()}");
        base.DebugGUI(gui);
        using (gui.BeginHorizontalWithLabel("Streak"))
        {
            _cheatStreak = gui.IntField(_cheatStreak, maxWidth: 50);
            if (gui.Button("Set"))
                CheatSetStreak().Forget();
        }
        if (State == StateType.Idle && gui.Button("Create new level"))
            DebugView.ShowGridWindow<LevelsContext, GameItem>(new(_promo.Data), DrawLevel);
    }

    protected override async Task CheatMoves(int moves) => await new Cheat.SetEventBlastMoves { data = _promo.Data, moves = moves };

    protected override async Task CheatCompleteLevel(bool lastMove) => await new Cheat.CompleteEventBlastLevel { data = _promo.Data, lastMove = lastMove };

    protected override async Task<List<BlastField.ReshuffledItem>?> CheatReshuffleField() =>
        (await new Cheat.ReshuffleEventBlastField { data = _promo.Data }).items;

    protected override async Task CheatCreateField() => await new Cheat.CreateEventBlastField { data = _promo.Data };

    protected override async Task<Vector2Int> CheatGetBlastBestToRemove() => (await new Cheat.GetEventBlastBestToRemove { data = _promo.Data }).position;

    protected override void ResetCheats()
    {
        base.ResetCheats();
        // Starts the input at the current streak, so that Set without an edit sends the same
        // value.
        _cheatStreak = EventProgress.StreakCount;
    }

    /// <summary>
    /// The panel is set up after the request, because CreateProgressData calculates the factor from
    /// the streak in the progress.
    /// </summary>
    async Task CheatSetStreak()
    {
        await new Cheat.SetEventBlastStreak { data = _promo.Data, streak = _cheatStreak };
        // When the profile changes, the panel only updates the moves and goals, but not the factor for the streak.
        Progress.Setup(CreateProgressData());
    }

    void DrawLevel(DebugGui gui, string category, GameItem level, LevelsContext context)
    {
        // The button is green for the level being played. Without a level, the comparison is with
        // null.
        if (gui.Button("Create", level.Equals(Level?.data) ? Color.Hex(0x3F9A4B) : null))
            CheatSetLevel((BlastLevelData)level, context.Complexities[category]).Forget();
    }

    async Task<BlastLevel> CheatCreateLevel(BlastLevelData level, int complexity)
    {
        await new Cheat.CreateEventBlastLevel { data = _promo.Data, level = level, complexity = complexity };
        return EventProgress.blastLevel!;
    }

    /// <summary>Lists all levels of the event, grouped by their level pools.</summary>
    sealed class LevelsContext : ItemsWindowContext
    {
        const string START_CATEGORY = "Start";

        public LevelsContext(BlastEventData data)
        {
            AddCategory(START_CATEGORY, data.startLevels);
            // A pool's position is its complexity, and the enum name of that number is its
            // category: the first pool gets 0. Add throws on a repeated name, so the names must
            // differ from each other and from "Start". Without pool data, only the start levels
            // are listed.
            foreach (var (complexity, pool) in (data.levelPoolData?.levelPoolSettings ?? []).Index())
            {
                string category = $"{(BlastEventLevelPoolData.Complexity)complexity}";
                Complexities.Add(category, complexity);
                AddCategory(category, pool.levels.Select(item => item.levelData!));
            }
        }

        /// <summary>
        /// DrawLevel looks up the complexity by category, so each category needs an entry. The one
        /// for the start levels exists before the constructor's body runs.
        /// </summary>
        public Dictionary<string, int> Complexities { get; } = new() { [START_CATEGORY] = EventBlastLevel.NoComplexity };

        protected override (Sprite? Picture, string Text) CreateContent(GameItem item) => (null, item.assetName);
    }
}
