using Corvane.Gui;
using Corvane.Story;

namespace Corvane.World;

/// <summary>Answers the clicks on an entity. Closes open panels first.</summary>
sealed class EntityTap(EntityBehaviour entity)
{
    /// <summary>The clicks that the entity has answered, including the current one.</summary>
    public DoubleClicks Clicks { get; } = new();

    public bool HasOpenPanel => WorldTool?.Subject == entity;

    /// <summary>The open panel or the active tool, such as a sickle. It handles all presses on the world. Null if there is none.</summary>
    IWorldTool? WorldTool => entity.Scene.Alive()?.WorldTool;

    /// <summary>Closes the entity's own panel, because the player has clicked the entity again.</summary>
    public void ClosePanel()
    {
        // If the player has opened the panel with a double click, the second click must not close it.
        if (Clicks.WouldBeQuick)
            App.Pointers.Ignore(entity.Object, "the click before it opened the panel");
        else
            WorldTool?.TryEnd().Forget();
    }

    /// <summary>Closes the panel of another entity, if one is open, and runs the action unless something prevents that.</summary>
    public async Task Run(Func<Task> answer)
    {
        Clicks.Add();
        string? obstacle = await ClearWay();
        if (obstacle == null)
            await answer();
        else
            App.Pointers.Ignore(entity.Object, obstacle);
    }

    /// <summary>Waits until no screen is opening or closing, and ends the current tool.</summary>
    /// <returns>The reason for which the entity must ignore the click, or null if it can react.</returns>
    async Task<string?> ClearWay()
    {
        bool wasInTutorial = TutorialSystem.active;
        var screens = ScreenController.Instance;
        await Await.While(() => screens.InTransition);
        if (screens.IsSceneBlocked)
            return "an open screen covers the world";
        bool isFree = await EndTool();
        if (!isFree)
            return "an open panel or a tool stays active";
        // A tutorial that was already running has allowed the click. A new one may need the world as it is.
        if (TutorialSystem.active && !wasInTutorial)
            return "a tutorial has begun";
        // When the game restarts, the profile is gone before the world is.
        if (entity.IsDestroyed || Profile.current == null)
            return "the world is closing";
        return entity.Locked ? "it is locked" : null;
    }

    /// <summary>Closes the panel of another entity, or ends another tool. Returns false if something stays active.</summary>
    Task<bool> EndTool()
    {
        // The screen that was opening during the click can be the entity's own panel, which must stay.
        if (HasOpenPanel)
            return Task.FromResult(false);
        return WorldTool?.TryEnd() ?? Task.FromResult(true);
    }
}
