using Corvane.Services;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

/// <summary>A developer panel that lists and plays the steps of scenarios, except those of expeditions. Another button shows the arrows of tutorials.</summary>
public sealed class ScenarioPanel : WorldComponent<ScenarioPanel>, IDebugWidget
{
    static readonly Vector2 ButtonSize = new(64, 0);
    static readonly Color Wrong = Color.Hex(0xFF7A6B);

    /// <summary>The index of the shown scenario. It stays valid, because the panel only exists at home, where the list of scenarios never changes.</summary>
    int _chosen;
    string? _failure;

    /// <summary>The step that was played last, or null if the list has already scrolled to it since then.</summary>
    ScenarioStepData? _scrollTarget;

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
            ScenarioStepData? step = null;
            bool isClicked = false;
            await DebugView.DrawWindowAsync(gui => isClicked = Draw(gui, scenes, names, out step), new(.9f));
            if (!isClicked)
                return;
            DebugView.Collapse();
            _scrollTarget = step;
            _failure = await (step == null ? ScenarioPreview.Play(scenes[_chosen]) : ScenarioPreview.Play(step));
        }
    }

    /// <param name="clicked">The step to play, or null to play the whole scenario.</param>
    /// <returns>Whether the developer has clicked one of the buttons that play something.</returns>
    bool Draw(DebugGui gui, ScenarioData[] scenes, string[] names, out ScenarioStepData? clicked)
    {
        clicked = null;
        if (gui.Choice("", ref _chosen, names, columns: 6))
            _failure = null;
        gui.Separator();
        bool playsAll;
        using (gui.Row())
        {
            playsAll = gui.Button("Play the scene");
            gui.Text(_failure ?? "", Wrong);
        }
        using var list = gui.Scroll(0);
        foreach (var step in scenes[_chosen].elements)
        {
            if (DrawStep(gui, step))
                clicked = step;
            if (step != _scrollTarget)
                continue;
            gui.ScrollHere();
            _scrollTarget = null;
        }
        return playsAll || clicked != null;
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
