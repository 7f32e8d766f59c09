using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

// A developer panel that completes any number of actions of the running tale.
public sealed partial class GameSceneTales : IDebugWidget
{
    static readonly Color Done = Color.Hex(0x7CE07C);

    bool IDebugWidget.DebugEnabled => TalesOpenTutorial.Completed && TalesTipTutorial.Completed && ActiveTale is not null;

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        if (gui.Button("Skip Tales"))
            SkipTales(ActiveTale!);
    }

    void SkipTales(TaleData tale)
    {
        TaleActionData[] actions = [.. tale.TraverseNodes<TaleActionData>()];
        var rewards = GetRewards(tale, actions);
        DebugView.DrawWindow(Draw, new(.5f, .8f));

        bool Draw(DebugGui gui)
        {
            // Close the window when the game restarts.
            if (IsGone)
                return true;
            int count = gui.Button("Skip tale") ? actions.Length : 0;
            bool paysAll = gui.Button("Cheat Items");
            if (paysAll)
                CheatCostItems().Forget();
            for (int i = 0; i < actions.Length; i++)
            {
                using var row = gui.Row();
                if (Module.IsComplete(actions[i]))
                    gui.Text("Completed", Done);
                else if (gui.Button("Complete"))
                    count = i + 1;
                gui.Text($"{actions[i].description}  {string.Join(", ", [.. actions[i].extraReward, .. rewards.GetValueOrDefault(i) ?? []])}");
            }
            if (count > 0)
                CheatCompleteTaleActions([.. actions[..count]]).Forget();
            return paysAll || count > 0;
        }
    }

    /// <summary>Gives the player the lamp oil that is still missing for the remaining actions of the tale.</summary>
    async Task CheatCostItems()
    {
        if (Module.progress is not { MissingCostAmount: > 0 and var missing } progress)
            return;
        var items = ItemStack.SpecialItem(progress.id.costItem!, missing);
        await new Cheat.Award { values = [items] };
        if (!IsGone)
            DropSystem.Drop([items], WorldController.Instance!.CameraController.WorldFocus);
    }

    /// <summary>Returns the tale's rewards, by the index of the action after which the player receives them.</summary>
    static Dictionary<int, ItemStack[]> GetRewards(TaleData tale, TaleActionData[] actions)
    {
        var rewards = new Dictionary<int, ItemStack[]>();
        int sum = 0;
        for (int i = 0; i < actions.Length && rewards.Count < tale.rewards.Length; i++)
        {
            sum += actions[i] is DefaultTaleActionData ? actions[i].RewardAmount : 0;
            if (tale.rewards[rewards.Count] is var next && sum >= next.amount)
                rewards[i] = next.reward.rewards;
        }
        return rewards;
    }
}
