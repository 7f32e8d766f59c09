using Corvane.Gui.Spending;
using Corvane.Town;
using Corvane.Trade;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

/// <summary>Shows what the player needs before a tale can start: a higher level, the end of another tale, or a tutorial.</summary>
public sealed class UnlockTalesScreen : PopupScreen, IScreenSetup<TaleData>
{
    static readonly Lkey Required = "To begin, you need:";
    static readonly Lkey LockTutorial = "This tale comes a little later.";
    static readonly Lkey LockCargoportTutorial = "Look in at the harbour first.";
    static readonly Lkey<LString> LockTale = "Finish the tale '[0]' first.";

    readonly Label _descText = Lettering.Sentence("", 32);
    readonly Image _background = new() { TakesPointers = false };
    readonly QuestGiverView _characterImage = new(74);

    // The panel for a missing level:
    readonly Column _listPanel = new() { Gap = 8 };
    readonly Label _requiredHeader = Lettering.Plain("", 30, Palette.Mocha).Localized(Required);
    readonly SimpleList _requiredList = new() { prefab = () => new NeedRequirement(150), With = [new Row { Gap = 24, Align = new(.5f) }] };

    // The panel for everything else. The button leads to the harbour, and is hidden if the player needs something different:
    readonly Column _textPanel = new() { Gap = 32, Align = new(.5f, 1), Padding = new(0, 42, 0, 0) };
    readonly Label _requiredText = Lettering.Plain("", 32).Centred();
    readonly BlockButton _showButton;

    public UnlockTalesScreen() : base(title: null, 1120, 660)
    {
        const float textWidth = 510;
        _showButton = new BlockButton(Tone.Sky, radius: 28) { FontSize = 40, Clicked = ShowClick }.Localized(GlobalKeys.Show);
        _listPanel.Add(_requiredHeader.Sized(textWidth, 40), _requiredList.Sized(textWidth, 170));
        _textPanel.Add(_requiredText.Sized(textWidth, 120), _showButton.Sized(300, 96));
        var picture = new Panel { With = [new PlateShape(Palette.White, 26).Drawn(), new Mask()], Children = [_background.In(Anchor.Fill)] };
        var illustration = new Panel { Children = [picture.In(Anchor.Fill), _characterImage.On(Anchor.BottomLeft, 56, -4)] };
        var texts = new Column { Gap = 18, Children = [_descText.Sized(textWidth, 150), _listPanel, _textPanel] };
        Content.Add(illustration.Sized(480, 420).In(Anchor.TopLeft, new(36, 96, 0, 0)), texts.In(Anchor.TopRight, new(0, 90, 26, 0)));
    }

    static bool IsHarbourUnlocked => GameScenePlayerCity.Get()?.GetSlot<PortEntityBehaviour>() is { District.Unlocked: true };

    public async Task Setup(TaleData data)
    {
        Popup.Board.Localized(data.caption);
        _descText.Localized(data.lockDesc);
        ShowRequirements(data);
        _characterImage.Show(data.lockCharacter);
        _background.Show(data.lockImage.IsNull() ? null : await App.Assets.LoadAsync<Sprite>(data.lockImage.guid));
    }

    /// <summary>Shows what the player must do first: reach the level, then finish the other tale, then the tutorial.</summary>
    void ShowRequirements(TaleData tale)
    {
        var missing = tale.GetRequirement();
        var level = missing?.GetRequirementByType(Requirement.Type.Level);
        // If the player has met the last requirement while the screen was opening, nothing is missing, and the list is empty.
        if (missing == null || level != null)
            ShowRequiredList(level);
        else if (tale.requiredTale is { } other && missing.GetRequirementByType(Requirement.Type.Tale) != null)
            ShowRequiredText(LockTale[other.caption]);
        else if (tale.orTutorial == TutorialId.Cargoport)
            ShowRequiredText(LockCargoportTutorial, hasHarbourButton: IsHarbourUnlocked);
        else
            ShowRequiredText(LockTutorial);
    }

    void ShowRequiredText(LString text, bool hasHarbourButton = false)
    {
        _requiredText.Localized(text);
        _showButton.Object.Active = hasHarbourButton;
        _listPanel.Object.Active = false;
        _textPanel.Object.Active = true;
    }

    void ShowRequiredList(IEnumerable<Requirement>? requirements)
    {
        _requiredList.SetData(requirements);
        _listPanel.Object.Active = true;
        _textPanel.Object.Active = false;
    }

    void ShowClick()
    {
        Close();
        CargoportTutorial.Start().Forget();
    }
}
