using Corvane.Shell;

namespace Cheats.Widgets;

public sealed class LevelCheats() : BaseCheatWidget("Level cheats", weight: 2)
{
    static readonly int[] LevelSteps = [1, 5, 10], ExperienceSteps = [1, 100, 1000];

    /// <summary>The values that the developer has typed but not applied yet. Otherwise null.</summary>
    int? _level, _experience;

    /// <summary>Returns how much experience the player still needs for a level. Takes into account levels that were reached but not claimed yet.</summary>
    public static int GetNeedExpToLevel(int level)
    {
        var (current, left) = GetLevel();
        return level <= current ? 0 : GlobalConfigs.Instance.GetNeedExp(current, level) - left;
    }

    protected override void OnDraw(DebugGui gui)
    {
        var (level, _) = GetLevel();
        int experience = Inventory.InstanceReadonly.experience;
        DrawNumber(gui, "Level", ref _level, level, LevelSteps, target => AddExp(GetNeedExpToLevel(target)));
        DrawNumber(gui, "Experience", ref _experience, experience, ExperienceSteps, target => AddExp(target - experience));
    }

    /// <summary>Returns the level that the player would reach with the current experience, and the experience that would be left after reaching it.</summary>
    static (int Level, int Left) GetLevel()
    {
        int level = Inventory.InstanceReadonly.level;
        int left = Inventory.InstanceReadonly.experience;
        while (GlobalConfigs.Instance.GetLevelData(level + 1, out var next) && left >= next.needExp)
        {
            left -= next.needExp;
            level++;
        }
        return (level, left);
    }

    /// <summary>Gives the player experience. A negative amount is ignored, because experience can't be taken away.</summary>
    async Task AddExp(int amount)
    {
        if (amount > 0)
        {
            await new Cheat.Award { values = [ItemStack.Experience(amount)] };
            AutoScreenSystem.TryShowScreens().Forget();
        }
        _level = _experience = null;
    }
}
