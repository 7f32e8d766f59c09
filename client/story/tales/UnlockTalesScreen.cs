using Corvane.Gui.Spending;
using Corvane.Town;
using Corvane.Trade;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

/// <summary>Shows what the player needs before a tale can start.</summary>
public sealed class UnlockTalesScreen : PopupScreen, IScreenSetup<TaleData>
{
    static readonly Lkey Required = "To begin, you need:";
    static readonly Lkey LockTutorial = "This tale comes a little later.";
    static readonly Lkey LockCargoportTutorial = "Look in at the harbour first.";
    static readonly Lkey<LString> LockTale = "Finish the tale '[0]' first.";

    const float PictureWidth = 480, PictureHeight = 420, TextWidth = 510;

    readonly Label _descText = Lettering.Sentence("", 32),
        _requiredHeader = Lettering.Plain("", 30, Palette.Mocha).Localized(Required),
        _requiredText = Lettering.Plain("", 32).Centred();
    readonly Image _background = new() { TakesPointers = false };
    readonly QuestGiverView _characterImage = new(74);

    /// <summary>Starts the tutorial about the harbour. Visible only if the tale requires that tutorial and the player can reach the harbour.</summary>
    readonly BlockButton _showButton;
    readonly SimpleList _requiredList = new() { prefab = () => new NeedRequirement(150), With = [new Row { Gap = 24, Align = new(.5f) }] };

    public UnlockTalesScreen() : base(title: null, 1120, 660)
    {
        _showButton = new BlockButton(Tone.Sky, radius: 28) { FontSize = 40, Clicked = ShowClick }.Localized(GlobalKeys.Show);
        var picture = new Panel
        {
            With = [new PlateShape(Palette.White, 26).Drawn(), new Mask()],
            Children = [_background.In(Anchor.Fill)]
        };
        // Either the header and the list are visible, or a text, for which there can be a button.
        var requirements = new Panel
        {
            Children =
            [
                _requiredHeader.Sized(height: 40).In(Anchor.FillTop),
                _requiredList.Sized(height: 170).In(Anchor.FillTop, new(0, 48, 0, 0)),
                _requiredText.Sized(height: 120).In(Anchor.FillTop, new(0, 42, 0, 0)),
                _showButton.Sized(300, 96).In(Anchor.Bottom)
            ]
        };
        Content.Add(
            new Panel
            {
                Children = [picture.In(Anchor.Fill), _characterImage.On(Anchor.BottomLeft, 56, -4)]
            }.Sized(PictureWidth, PictureHeight).In(Anchor.TopLeft, new(36, 96, 0, 0)),
            new Column
            {
                Gap = 18,
                Children = [_descText.Sized(TextWidth, 150), requirements.Sized(TextWidth, 290)]
            }.In(Anchor.TopRight, new(0, 90, 26, 0)));
    }

    public async Task Setup(TaleData data)
    {
        Popup.Board.Localized(data.caption);
        _descText.Localized(data.lockDesc);
        ShowRequirements(data);
        _characterImage.Show(data.lockCharacter);
        if (!data.lockImage.IsNull())
            _background.Show(await App.Assets.LoadAsync<Sprite>(data.lockImage.guid));
    }

    /// <summary>Shows what the player must do first: reach a level, finish another tale, or finish a tutorial.</summary>
    void ShowRequirements(TaleData tale)
    {
        // If several of them are missing, only the first one is shown, in this order.
        var missing = tale.GetRequirement();
        var first = missing?.GetRequirementByType(Requirement.Type.Level) ?? missing?.GetRequirementByType(Requirement.Type.Tale) ?? missing;
        bool needsTutorial = first?.type is Requirement.Type.Tutorial or Requirement.Type.LevelOrTutorial;
        bool needsHarbour = needsTutorial && tale.orTutorial == TutorialId.Cargoport;
        if (first?.type == Requirement.Type.Tale)
            ShowRequiredText(LockTale[tale.requiredTale!.caption]);
        else if (needsTutorial)
            ShowRequiredText(needsHarbour ? LockCargoportTutorial : LockTutorial);
        else
            ShowRequiredList(first);
        _showButton.Object.Active = needsHarbour && GameScenePlayerCity.Get()?.GetSlot<PortEntityBehaviour>() is { District.Unlocked: true };
    }

    void ShowRequiredText(LString text)
    {
        _requiredList.Clear();
        _requiredHeader.Object.Active = false;
        _requiredText.Localized(text);
    }

    void ShowRequiredList(IEnumerable<Requirement>? requirements)
    {
        _requiredText.Localized(null);
        _requiredHeader.Object.Active = true;
        _requiredList.SetData(requirements);
    }

    void ShowClick()
    {
        Close();
        CargoportTutorial.Start().Forget();
    }
}
