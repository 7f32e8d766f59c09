using Corvane.Gui.World;

namespace Corvane.Gui.Farm;

// Adds recipes to the queue. The player drags a recipe to the machine or the queue, or clicks MakeButton to start the chosen one.
public sealed partial class FactoryScreen
{
    static readonly Lkey QueueFull = "All places are taken";

    /// <summary>The slot of the queue in which the dragged recipe blinks, or null.</summary>
    FactoryQueueItemView? _blinkingSlot;

    /// <summary>Returns the index of the first free slot for a recipe: 0 is the machine, 1 the first slot of the queue. Returns -1 if there is none.</summary>
    public int GetEmptyIndex() => Array.FindIndex(Host.SnapState().queue, entry => entry?.recipeData == null);

    /// <summary>Shows where the recipe goes: opens the machine, or shows the recipe in the first free slot of the queue.</summary>
    protected override void OnStartDragInternal()
    {
        // Sends the request for products that the player has just taken off the shelf, because the new recipe may need them.
        _line.Shelf.Send().Forget();
        int free = GetEmptyIndex();
        Machine.Opened = free == 0;
        _blinkingSlot = free > 0 ? _line.Queue.GetSlot(free - 1) : null;
        _blinkingSlot?.StartBlinkIcon(currentTool.Data!);
    }

    /// <summary>Starts the recipe if the player has dropped it on the machine or its queue. The base method would only send the request.</summary>
    protected override async Task OnEndDragInternal()
    {
        Machine.Opened = false;
        _blinkingSlot?.StopBlinkIcon();
        if (GetEmptyIndex() < 0)
        {
            // Not awaited, so that the recipe returns to its tile immediately.
            MessageBoxPopup.ShowMessage(QueueFull).Forget();
            return;
        }
        if (Machine.Rect.ContainsScreen(ToolPosition) || _line.Queue.Rect.ContainsScreen(ToolPosition))
            await AddToQueue(currentTool);
    }

    async Task StartChosen()
    {
        if (Locked)
            return;
        if (GetEmptyIndex() < 0)
        {
            MakeButton.Refuse();
            SimpleBubble.Refuse(Entity, QueueFull);
            return;
        }
        // On a touch screen, another finger may still be dragging a recipe.
        EndDrag();
        // Not StartTool, because nothing is dragged: the machine stays closed.
        var tool = new PushItemProductionTool(Chosen);
        tool.OnActivate();
        using var end = new Finally(tool.OnDeactivate);
        _line.Shelf.Send().Forget();
        await AddToQueue(tool);
    }

    /// <summary>Adds the recipe of a tool to the end of the queue. If ingredients are missing, the player can buy them first.</summary>
    async Task AddToQueue(IFarmProductionTool tool)
    {
        using var busy = Lock();
        // The index doesn't matter, because the factory finds the first free slot itself.
        await tool.Apply(Entity, slotId: 0);
        await tool.FlushRequest();
    }
}
