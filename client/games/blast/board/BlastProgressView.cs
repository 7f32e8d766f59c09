using Corvane.Gui.Shell;
using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>A goal of a level: the crate for what has to be collected. It shuts when it is full.</summary>
public sealed class BlastProgressView : UIComponent, IDropTarget
{
    readonly Crate _crate;
    readonly Type _type;
    Tween? _punch, _lid;

    /// <param name="crate">Shows it.</param>
    /// <param name="type">What it counts.</param>
    public BlastProgressView(Crate crate, Type type)
    {
        (_crate, _type) = (crate, type);
        crate.Object.Add(this);
    }

    public enum Type
    {
        /// <summary>All that the level asks for.</summary>
        Goal = 0,

        /// <summary>What is left.</summary>
        Progress = 1,

        /// <summary>What is left, and still on its way.</summary>
        FakeProgress = 2,
    }

    public BlastGoal BlastGoal { get; private set; }

    /// <summary>So much is still missing.</summary>
    public int ScoreLeft { get; private set; }

    /// <summary>The goals of a level, each with its picture.</summary>
    /// <param name="level">Whose goals they are.</param>
    /// <param name="type">What they count.</param>
    /// <param name="width">Of a crate.</param>
    public static IEnumerable<Crate> CreateAll(BlastLevel level, Type type, float width)
    {
        foreach (var goal in level.goals)
        {
            var crate = new Crate(GetIcon(level, goal), width);
            new BlastProgressView(crate, type).Show(level, goal);
            yield return crate;
        }
    }

    /// <summary>The truck of a round, with a crate for each goal.</summary>
    /// <param name="level">Whose goals they are.</param>
    /// <param name="number">Of the round; the plate of the truck bears it.</param>
    /// <param name="type">What the crates count.</param>
    public static GoalTruck CreateTruck(BlastLevel level, int number, Type type)
    {
        var truck = new GoalTruck(BlastProgressPanelView.Round[number].ToString(), [.. level.goals.Select(goal => GetIcon(level, goal))]);
        foreach (var (crate, goal) in truck.Crates.Zip(level.goals))
            new BlastProgressView(crate, type).Show(level, goal);
        return truck;
    }

    /// <summary>The name of its picture.</summary>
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
            // The last pieces have only just left the board.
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
        _punch?.Kill();
        _punch = DropSystem.GetPunchTween(_crate.Object);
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
