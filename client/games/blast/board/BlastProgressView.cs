using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>A goal of a puzzle level, shown as a crate with the number of tiles to collect. The crate closes when the goal is reached.</summary>
public sealed class BlastProgressView : UIComponent, IDropTarget
{
    readonly Crate _crate;
    readonly Type _type;
    Tween? _lid;

    public BlastProgressView(Crate crate, Type type)
    {
        (_crate, _type) = (crate, type);
        crate.Object.Add(this);
    }

    public enum Type
    {
        /// <summary>The number of tiles that the level requires.</summary>
        Goal = 0,

        /// <summary>The number of tiles that the player still has to collect.</summary>
        Progress = 1,

        /// <summary>The number of tiles that the player still has to collect. Tiles that are flying to the crate don't count as collected yet.</summary>
        FakeProgress = 2,
    }

    public BlastGoal BlastGoal { get; private set; }

    /// <summary>The number on the crate. Its meaning depends on the <see cref="Type"/>.</summary>
    public int ScoreLeft { get; private set; }

    /// <summary>Creates a crate for each goal of a level.</summary>
    /// <param name="type">Which number the crates show.</param>
    /// <param name="width">The width of one crate, in UI units.</param>
    public static IEnumerable<Crate> CreateAll(BlastLevel level, Type type, float width)
    {
        foreach (var goal in level.goals)
        {
            var crate = new Crate(GetIcon(level, goal), width);
            new BlastProgressView(crate, type).Show(level, goal);
            yield return crate;
        }
    }

    /// <summary>Creates the truck of a round, with a crate for each goal.</summary>
    /// <param name="number">The number of the round, shown on the truck's number plate.</param>
    /// <param name="type">Which number the crates show.</param>
    public static GoalTruck CreateTruck(BlastLevel level, int number, Type type)
    {
        var truck = new GoalTruck(BlastProgressPanelView.Round[number].ToString(), [.. level.goals.Select(goal => GetIcon(level, goal))]);
        foreach (var (crate, goal) in truck.Crates.Zip(level.goals))
            new BlastProgressView(crate, type).Show(level, goal);
        return truck;
    }

    /// <summary>Returns the name of the goal's icon, or an empty string if it has none.</summary>
    public static string GetIcon(BlastLevel level, BlastGoal goal) => level.data.GetIcon(goal)?.guid ?? "";

    public void Show(BlastLevel level, BlastGoal goal)
    {
        BlastGoal = goal;
        if (goal == BlastGoal.AnyTile)
            _crate.ShowMix(level.tiles.Select(tile => level.data.tiles?.GetTileIcon(tile)?.guid ?? ""));
        Count(level);
        if (ScoreLeft > 0)
            _crate.ShowAmount(ScoreLeft);
        else
            _crate.Close();
    }

    public void UpdateView()
    {
        if (Object.GetAbove<IBlastLevelProvider>(inactive: true)?.Level is not { } level)
            return;
        int before = ScoreLeft;
        Count(level);
        if (ScoreLeft > 0)
        {
            // The lid may have begun to close just before the last tiles started to fly. The crate stays open until they arrive.
            _lid?.Kill();
            _crate.ShowAmount(ScoreLeft);
        }
        else if (before > 0)
            _lid = _crate.Shut();
    }

    public void PrepareFly(ItemStack stack) => UpdateView();

    public void EndFly(ItemStack stack)
    {
        UpdateView();
        DropSystem.GetPunchTween(_crate.Object);
    }

    public Vector2 GetFlyDestination() => _crate.Rect.ScreenAt(.5f, .62f);

    void Count(BlastLevel level)
    {
        var (limit, score) = level.GetProgress(BlastGoal);
        ScoreLeft = _type switch
        {
            Type.Goal => limit,
            Type.Progress => limit - score,
            _ => limit - score - FakeInventory.GetAdjustment(StackType.BlastScore, BlastGoal.ToByte()),
        };
    }
}
