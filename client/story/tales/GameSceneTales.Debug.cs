using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

// Lets developers complete actions of the running tale without their scenarios and costs.
public sealed partial class GameSceneTales : IDebugWidget
{
    /// <summary>Whether the panel is shown. The two tutorials explain the first action of a tale, so the player must complete that one.</summary>
    bool IDebugWidget.DebugEnabled => TalesOpenTutorial.Completed && TalesTipTutorial.Completed && ActiveTale is not null;

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        if (gui.Button("Skip Tales"))
            SkipTales(ActiveTale!);
    }

    /// <summary>Completes the given actions of the running tale, and updates the world. If no action is left, also ends the tale.</summary>
    public async Task CheatCompleteTaleActions(List<TaleActionData> actions)
    {
        if (ActiveTale is not { } tale)
            return;
        // CompleteTale can show a black screen. If a reward chest opened above it, the black screen couldn't close.
        using (AutoScreenSystem.Lock())
        {
            await new Cheat.CompleteTaleAction { taleActions = actions };
            if (!IsGone)
                await (Module.IsComplete(tale) ? CompleteTale(tale) : UpdateTale(tale));
        }
        if (IsGone)
            return;
        EventManager.Instance.Dispatch(new Changed());
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Opens a window with all actions of a tale. A click on one of them completes it and all actions before it.</summary>
    void SkipTales(TaleData tale)
    {
        TaleActionData[] actions = [.. tale.TraverseNodes<TaleActionData>()];
        ItemStack[][] rewards = [.. GetRewards(tale, actions)];
        DebugView.DrawWindow(Draw, new(.5f, .8f));

        // Returns whether the window closes: after a click, or when the game has restarted.
        bool Draw(DebugGui gui)
        {
            if (IsGone)
                return true;
            Task? startedCheat = null;
            if (gui.Button("Skip tale"))
                startedCheat = CheatCompleteTaleActions([.. actions]);
            if (gui.Button("Cheat Items"))
                startedCheat = CheatCostItems();
            for (int i = 0; i < actions.Length; i++)
            {
                using var row = gui.Row();
                if (Module.IsComplete(actions[i]))
                    gui.Text("Completed", Color.Hex(0x7CE07C));
                else if (gui.Button("Complete"))
                    startedCheat = CheatCompleteTaleActions([.. actions[..(i + 1)]]);
                gui.Text($"{actions[i].description}  {string.Join(", ", rewards[i])}");
            }
            startedCheat?.Forget();
            return startedCheat != null;
        }
    }

    /// <summary>Returns what each action brings: its own rewards, and those of the tale for which the player then has enough letters.</summary>
    static IEnumerable<ItemStack[]> GetRewards(TaleData tale, TaleActionData[] actions)
    {
        int letters = 0;
        foreach (var action in actions)
        {
            int before = letters;
            // The player may miss the letters of timed actions.
            if (action is DefaultTaleActionData)
                letters += action.RewardAmount;
            var reached = tale.rewards.Where(reward => reward.amount > before && reward.amount <= letters);
            yield return [.. action.extraReward, .. reached.SelectMany(reward => reward.reward.rewards)];
        }
    }

    /// <summary>Gives the player the items that are still missing to pay for the remaining actions of the tale.</summary>
    async Task CheatCostItems()
    {
        if (Module.progress is not { MissingCostAmount: > 0 and var missing } progress)
            return;
        var items = ItemStack.SpecialItem(progress.id.costItem!, missing);
        await new Cheat.Award { values = [items] };
        if (!IsGone)
            DropSystem.Drop([items], WorldController.Instance!.CameraController.WorldFocus);
    }
}
