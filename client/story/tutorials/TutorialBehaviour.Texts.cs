namespace Corvane.Story;

// The texts. Each step has at most one, and its type decides which skin shows it.
public sealed partial class TutorialBehaviour
{
    /// <summary>The skin that shows the text of the current step, or null if the step has none.</summary>
    TutorialTextSkin? _shownText;

    /// <summary>The skins, one for each <see cref="TutorialTextType"/>.</summary>
    public IReadOnlyList<TutorialTextSkin> TextSkins { get; } =
        [new AnchoredPositionTextSkin(), new FixedPositionTextSkin { type = TutorialTextType.QuestScenario }];

    /// <summary>Whether the text disappears while the player is pressing something that the step allows.</summary>
    public bool HideTextOnAction { get; set; }

    public bool HasText => _shownText != null;

    /// <summary>Whether the step's text darkens the screen even without targets. Those of scenarios don't.</summary>
    public bool DarkensForText => _shownText is { type: TutorialTextType.Default };

    /// <inheritdoc cref="ITutorialStep.ShowText"/>
    public void ShowText(LString text, CharacterData? character = null, Pivot? pivot = null, TutorialTextType type = TutorialTextType.Default, float wpart = 1)
    {
        if (GetTextSkin(type) is not { } skin)
        {
            Log.Error($"No text skin for type {type}");
            skin = GetTextSkin(TutorialTextType.Default)!;
        }
        _shownText = skin;
        skin.ShowText(text, character, pivot, wpart);
        skin.SetAnyTapActive(WaitsForAnyTap);
    }

    /// <summary>Keeps this character on the screen until the next step, in which they speak, even if the camera moves first.</summary>
    public void KeepSpeaker(CharacterData speaker)
    {
        foreach (var skin in TextSkins)
            skin.KeepSpeaker(speaker);
    }

    /// <summary>Returns whether a text covers a point of the screen, in pixels.</summary>
    public bool IsTextAt(Vector2 point) => _shownText?.IsAt(point) == true;

    public TutorialTextSkin? GetTextSkin(TutorialTextType type) => TextSkins.FirstOrDefault(skin => skin.type == type);

    void ClearText()
    {
        HideTextOnAction = false;
        Utils.Take(ref _shownText)?.Close();
    }
}
