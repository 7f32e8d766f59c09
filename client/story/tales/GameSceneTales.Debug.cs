using Corvane.Gui.Shell;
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

    /// <summary>Opens a window with all actions of a tale. A click on one of them completes it and all actions before it.</summary>
    void SkipTales(TaleData tale)
    {
        TaleActionData[] actions = [.. tale.TraverseNodes<TaleActionData>()];
        var rewards = GetRewards(tale, actions);
        DebugView.DrawWindow(Draw, new(.5f, .8f));

        // Returns true to close the window.
        bool Draw(DebugGui gui)
        {
            // The game has restarted.
            if (IsGone)
                return true;
            int completedCount = gui.Button("Skip tale") ? actions.Length : 0;
            bool givesItems = gui.Button("Cheat Items");
            for (int i = 0; i < actions.Length; i++)
                if (DrawAction(gui, actions[i], rewards.GetValueOrDefault(i) ?? []))
                    completedCount = i + 1;
            if (givesItems)
                CheatCostItems().Forget();
            if (completedCount > 0)
                CheatCompleteTaleActions([.. actions[..completedCount]]).Forget();
            return givesItems || completedCount > 0;
        }
    }

    static bool DrawAction(DebugGui gui, TaleActionData action, ItemStack[] taleRewards)
    {
        using var row = gui.Row();
        bool isClicked = false;
        if (Module.IsComplete(action))
            gui.Text("Completed", Done);
        else
            isClicked = gui.Button("Complete");
        ItemStack[] rewards = [.. action.extraReward, .. taleRewards];
        gui.Text($"{action.description}  {string.Join(", ", rewards)}");
        return isClicked;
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

    /// <summary>Returns the tale's rewards, by the index of the action after which they are given. Each reward needs a total number of letters.</summary>
    static Dictionary<int, ItemStack[]> GetRewards(TaleData tale, TaleActionData[] actions)
    {
        var rewards = new Dictionary<int, ItemStack[]>();
        int letters = 0, next = 0;
        for (int i = 0; i < actions.Length && next < tale.rewards.Length; i++)
        {
            if (actions[i] is DefaultTaleActionData)
                letters += actions[i].RewardAmount;
            if (letters < tale.rewards[next].amount)
                continue;
            rewards[i] = tale.rewards[next].reward.rewards;
            next++;
        }
        return rewards;
    }
}
