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

    /// <summary>Completes the given actions of the running tale, and updates the world. If no paid action is left, also ends the tale.</summary>
    public async Task CheatCompleteTaleActions(List<TaleActionData> actions)
    {
        if (ActiveTale is not { } tale)
            return;
        // The end of a tale can show a black screen. If a reward chest opened above it, the black screen would stay until the player closes the chest.
        using (AutoScreenSystem.Lock())
        {
            await new Cheat.CompleteTaleAction { taleActions = actions };
            if (!IsGone)
                await (Module.IsComplete(tale) ? CompleteTale(tale, showEnd: () => Task.CompletedTask) : UpdateTale(tale));
        }
        if (IsGone)
            return;
        EventManager.Instance.Dispatch(new Changed());
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Opens a window with cheats for the running tale.</summary>
    void SkipTales(TaleData tale)
    {
        TaleActionData[] actions = [.. tale.TraverseNodes<TaleActionData>()];
        DebugView.DrawWindow(Draw, new(.5f, .8f));

        // Returns whether the window closes: after a click, or when the game has restarted.
        bool Draw(DebugGui gui)
        {
            if (IsGone)
                return true;
            if (gui.Button("Skip tale"))
                CheatCompleteTaleActions([.. actions]).Forget();
            else if (gui.Button("Cheat Items"))
                CheatCostItems().Forget();
            else
                return DrawActions(gui, tale, actions);
            return true;
        }
    }

    /// <summary>Draws a row for each action of the tale, with its rewards. A click on its button also completes all actions above it.</summary>
    /// <returns>Whether the developer has clicked a button.</returns>
    bool DrawActions(DebugGui gui, TaleData tale, TaleActionData[] actions)
    {
        // The letters that the player has after an action. They bring the tale's chests.
        int letters = 0;
        for (int i = 0; i < actions.Length; i++)
        {
            using var row = gui.Row();
            if (Module.IsComplete(actions[i]))
                gui.Text("Completed", Color.Hex(0x7CE07C));
            else if (gui.Button("Complete"))
            {
                CheatCompleteTaleActions([.. actions[..(i + 1)]]).Forget();
                return true;
            }
            int before = letters;
            // The player may miss the letters of timed actions.
            if (actions[i] is DefaultTaleActionData)
                letters += actions[i].RewardAmount;
            var reachedChests = tale.rewards.Where(chest => chest.amount > before && chest.amount <= letters);
            var rewards = actions[i].extraReward.Concat(reachedChests.SelectMany(chest => chest.reward.rewards));
            gui.Text($"{actions[i].description}  {string.Join(", ", rewards)}");
        }
        return false;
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
