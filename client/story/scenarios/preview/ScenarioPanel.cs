using Corvane.Services;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

/// <summary>A developer panel that lists the steps of each scenario and plays them. Another button shows the arrows of tutorials.</summary>
public sealed class ScenarioPanel : WorldComponent<ScenarioPanel>, IDebugWidget
{
    static readonly Vector2 ButtonSize = new(64, 0);

    static readonly Color Wrong = Color.Hex(0xFF7A6B);

    int _chosen;
    string? _failure;

    /// <summary>The step that was played last. The list scrolls to it when the window opens again.</summary>
    ScenarioStepData? _lastTried;

    /// <summary>Whether the panel is available. Scenarios can't start while a tutorial is running or tutorials are locked.</summary>
    bool IDebugWidget.DebugEnabled => !TutorialSystem.IsActiveOrLock();

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        using var row = gui.Row();
        if (gui.Button("Scenes"))
            Open().Forget();
        if (!gui.Button("Arrows"))
            return;
        DebugView.Collapse();
        ArrowTestTutorial.Start().Forget();
    }

    /// <summary>Opens the window with the scenarios. It closes while a scenario plays, and opens again after it.</summary>
    async Task Open()
    {
        ScenarioData[] scenes = [.. GameData.All<ScenarioData>()
            .Where(scene => ExpeditionData.FindMap(scene) == ExpeditionScenes.InstanceReadonly.scene)
            .OrderBy(scene => scene.assetName)];
        string[] names = [.. scenes.Select(scene => scene.assetName)];
        while (!IsDestroyed)
        {
            Func<Task<string?>>? play = null;
            await DebugView.DrawWindowAsync(gui => (play = Draw(gui, scenes, names)) != null, new(.9f));
            if (play == null)
                return;
            DebugView.Collapse();
            _failure = await play();
        }
    }

    /// <returns>A function that plays the scenario or step on which the developer has clicked. Null if nothing was clicked.</returns>
    Func<Task<string?>>? Draw(DebugGui gui, ScenarioData[] scenes, string[] names)
    {
        Func<Task<string?>>? play = null;
        if (gui.Choice("", ref _chosen, names, columns: 6))
            _failure = null;
        var scene = scenes[_chosen];
        gui.Separator();
        using (gui.Row())
        {
            if (gui.Button("Play the scene"))
                play = () => ScenarioPreview.Play(scene);
            gui.Text(_failure ?? "", Wrong);
        }
        using var list = gui.Scroll(0);
        foreach (var step in scene.elements)
        {
            if (DrawStep(gui, step))
                play = () => ScenarioPreview.Play(_lastTried = step);
            if (step != _lastTried)
                continue;
            gui.ScrollHere();
            _lastTried = null;
        }
        return play;
    }

    /// <returns>Whether the button that plays the step was clicked.</returns>
    static bool DrawStep(DebugGui gui, ScenarioStepData step)
    {
        using var row = gui.Row();
        bool isTried;
        using (gui.Disabled(!step.canTest))
            isTried = gui.Button($"Try {step.fileId}", size: ButtonSize);
        gui.Text(step.editorDescription ?? step.displayName);
        if (step.parents.Length > 0)
            gui.Text($"after {string.Join(", ", step.parents.Select(parent => parent.fileId))}", Color.Hex(0x9A9AA5));
        if (!step.Validate(out string? error))
            gui.Text(error!, Wrong);
        return isTried;
    }
}
