using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows a goal of a puzzle level on a crate: the number of tiles to collect. The crate closes when the goal is reached.</summary>
/// <remarks>During a round, the tiles that the player removes from the board fly to the crate.</remarks>
public sealed class BlastProgressView : UIComponent, IDropTarget
{
    readonly Crate _crate;
    readonly Type _type;

    /// <summary>The animation that closes the crate. Null until the goal is reached for the first time.</summary>
    Tween? _closing;

    BlastProgressView(Crate crate, BlastLevel level, BlastGoal goal, Type type)
    {
        _crate = crate;
        _type = type;
        BlastGoal = goal;
        ScoreLeft = GetScoreLeft(level);
        // If any tile counts, the crate shows several kinds.
        if (goal == BlastGoal.AnyTile)
            crate.ShowMix(level.tiles.Select(tile => level.data.tiles?.GetTileIcon(tile)?.guid ?? ""));
        if (ScoreLeft > 0)
            crate.ShowAmount(ScoreLeft);
        else
            crate.Close();
    }

    /// <summary>The meaning of the number on the crate.</summary>
    public enum Type
    {
        /// <summary>The number of tiles that the level requires.</summary>
        Goal = 0,

        /// <summary>The number of tiles that the player still has to collect.</summary>
        Progress = 1,

        /// <summary>The same as <see cref="Progress"/>, but tiles count only when they have reached the crate. Used during a round.</summary>
        FakeProgress = 2,
    }

    public BlastGoal BlastGoal { get; }

    /// <summary>The number on the crate. Its meaning depends on the <see cref="Type"/>.</summary>
    public int ScoreLeft { get; private set; }

    /// <summary>Creates a crate for each goal of a level.</summary>
    /// <param name="width">The width of one crate, in UI units.</param>
    public static Crate[] CreateAll(BlastLevel level, Type type, float width)
    {
        Crate[] crates = [.. GetIcons(level).Select(icon => new Crate(icon, width))];
        ShowGoals(crates, level, type);
        return crates;
    }

    /// <summary>Creates the truck of a round, with a crate for each goal.</summary>
    /// <param name="number">The number of the round, shown on the truck's number plate.</param>
    public static GoalTruck CreateTruck(BlastLevel level, int number, Type type)
    {
        var truck = new GoalTruck(BlastProgressPanelView.Round[number].ToString(), [.. GetIcons(level)]);
        ShowGoals(truck.Crates, level, type);
        return truck;
    }

    /// <summary>Updates the number after a move, and when a tile starts to fly to the crate or arrives there.</summary>
    public void UpdateView()
    {
        // Not stored in a field, because the level can be a new object after a reconnection.
        if (Object.GetAbove<IBlastLevelProvider>(inactive: true)?.Level is not { } level)
            return;
        bool wasOpen = ScoreLeft > 0;
        ScoreLeft = GetScoreLeft(level);
        if (ScoreLeft > 0)
        {
            // The lid may have begun to close just before the last tiles started to fly. The crate stays open until they arrive.
            _closing?.Kill();
            _crate.ShowAmount(ScoreLeft);
        }
        else if (wasOpen)
            _closing = _crate.Shut();
    }

    public void PrepareFly(ItemStack stack) => UpdateView();

    public void EndFly(ItemStack stack)
    {
        UpdateView();
        // Starts an animation in which the crate grows for a moment.
        DropSystem.GetPunchTween(_crate.Object);
    }

    /// <summary>Returns the middle of the upper edge of the crate's front.</summary>
    public Vector2 GetFlyDestination() => _crate.Rect.ScreenAt(.5f, .62f);

    static IEnumerable<string> GetIcons(BlastLevel level) => level.goals.Select(goal => level.data.GetIcon(goal)?.guid ?? "");

    /// <summary>Shows the goals of a level on crates, which are in the same order.</summary>
    static void ShowGoals(IEnumerable<Crate> crates, BlastLevel level, Type type)
    {
        foreach (var (crate, goal) in crates.Zip(level.goals))
            crate.Object.Add(new BlastProgressView(crate, level, goal, type));
    }

    int GetScoreLeft(BlastLevel level)
    {
        var (limit, score) = level.GetProgress(BlastGoal);
        return _type switch
        {
            Type.Goal => limit,
            Type.Progress => limit - score,
            _ => limit - score + FakeInventory.GetFlyAmount(StackType.BlastScore, BlastGoal.ToByte()),
        };
    }
}
