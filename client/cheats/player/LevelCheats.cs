using Corvane;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Shell;

namespace Cheats.Widgets;

public sealed class LevelCheats() : BaseCheatWidget("Level cheats")
{
    static readonly int[] LevelSteps = [1, 5, 10], ExperienceSteps = [1, 100, 1000];

    /// <summary>The values that the developer has typed but not applied yet. Otherwise null.</summary>
    int? _level, _experience;

    public override float Weight => 2;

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
        using (gui.BeginHorizontalWithLabel("Level", LabelWidth))
        {
            int target = gui.IntField(_level ?? level, FieldWidth);
            _level = target == level ? null : target;
            if (gui.Button("Set"))
                AddExp(GetNeedExpToLevel(target)).Forget();
            foreach (int step in LevelSteps)
                if (gui.Button($"+{step}"))
                    AddExp(GetNeedExpToLevel(level + step)).Forget();
        }
        using (gui.BeginHorizontalWithLabel("Experience", LabelWidth))
        {
            int target = gui.IntField(_experience ?? experience, FieldWidth);
            _experience = target == experience ? null : target;
            if (gui.Button("Set"))
                AddExp(target - experience).Forget();
            foreach (int step in ExperienceSteps)
                if (gui.Button($"+{step}"))
                    AddExp(step).Forget();
        }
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

    async Task AddExp(int amount)
    {
        if (amount > 0)
        {
            await new Cheat.Award { values = [ItemStack.Experience(amount)] };
            AutoScreenSystem.TryShowScreens().Forget();
        }
        _level = _experience = null;
        UpdateLastUsedWidget();
    }
}
