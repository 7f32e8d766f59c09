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

    readonly Label _requiredHeader = Lettering.Plain("", 30, Palette.Mocha).Localized(Required);
    readonly SimpleList _requiredList = new() { prefab = () => new NeedRequirement(150), With = [new Row { Gap = 24, Align = new(.5f) }] };
    readonly Label _requiredText = Lettering.Plain("", 32).Centred();
    readonly BlockButton _showButton;

    /// <summary>The header with the list, and the text with the button. Only one of them is visible.</summary>
    readonly Column _listPanel = new() { Gap = 8 }, _textPanel = new() { Gap = 32, Align = new(.5f, 1), Padding = new(0, 42, 0, 0) };

    public UnlockTalesScreen() : base(title: null, 1120, 660)
    {
        // The width of the texts and requirements
        const float width = 510;
        _showButton = new BlockButton(Tone.Sky, radius: 28) { FontSize = 40, Clicked = ShowClick }.Localized(GlobalKeys.Show);
        _listPanel.Add(_requiredHeader.Sized(width, 40), _requiredList.Sized(width, 170));
        _textPanel.Add(_requiredText.Sized(width, 120), _showButton.Sized(300, 96));
        var picture = new Panel { With = [new PlateShape(Palette.White, 26).Drawn(), new Mask()], Children = [_background.In(Anchor.Fill)] };
        var illustration = new Panel { Children = [picture.In(Anchor.Fill), _characterImage.On(Anchor.BottomLeft, 56, -4)] };
        var texts = new Column { Gap = 18, Children = [_descText.Sized(width, 150), _listPanel, _textPanel] };
        Content.Add(illustration.Sized(480, 420).In(Anchor.TopLeft, new(36, 96, 0, 0)), texts.In(Anchor.TopRight, new(0, 90, 26, 0)));
    }

    static bool IsHarbourUnlocked => GameScenePlayerCity.Get()?.GetSlot<PortEntityBehaviour>() is { District.Unlocked: true };

    public async Task Setup(TaleData data)
    {
        Popup.Board.Localized(data.caption);
        _descText.Localized(data.lockDesc);
        ShowRequirements(data);
        _characterImage.Show(data.lockCharacter);
        if (!data.lockImage.IsNull())
            _background.Show(await App.Assets.LoadAsync<Sprite>(data.lockImage.guid));
    }

    /// <summary>Shows what the player must do first. Further requirements appear when this one is met.</summary>
    void ShowRequirements(TaleData tale)
    {
        var missing = tale.GetRequirement();
        var level = missing?.GetRequirementByType(Requirement.Type.Level);
        // The list is empty if the player has met all requirements in the meantime.
        if (missing == null || level != null)
            ShowRequiredList(level);
        else if (missing.GetRequirementByType(Requirement.Type.Tale) != null)
            ShowRequiredText(LockTale[tale.requiredTale!.caption]);
        else if (tale.orTutorial == TutorialId.Cargoport)
            ShowRequiredText(LockCargoportTutorial, hasButton: IsHarbourUnlocked);
        else
            ShowRequiredText(LockTutorial);
    }

    void ShowRequiredText(LString text, bool hasButton = false)
    {
        _requiredText.Localized(text);
        _showButton.Object.Active = hasButton;
        (_listPanel.Object.Active, _textPanel.Object.Active) = (false, true);
    }

    void ShowRequiredList(IEnumerable<Requirement>? requirements)
    {
        _requiredList.SetData(requirements);
        (_listPanel.Object.Active, _textPanel.Object.Active) = (true, false);
    }

    void ShowClick()
    {
        Close();
        CargoportTutorial.Start().Forget();
    }
}
