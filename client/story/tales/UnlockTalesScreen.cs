using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Town;
using Corvane.Trade;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

/// <summary>Shows what the player needs before a tale can start.</summary>
public sealed class UnlockTalesScreen : UIScreen<bool>, IScreenSetup<TaleData>
{
    static readonly Lkey Required = "To begin, you need:";
    static readonly Lkey LockTutorial = "This tale comes a little later.";
    static readonly Lkey LockCargoportTutorial = "Look in at the harbour first.";
    static readonly Lkey<LString> LockTale = "Finish the tale '[0]' first.";

    const float Width = 1120, Height = 660, PictureWidth = 480, PictureHeight = 420;

    readonly Popup _popup = new("", Width, Height);
    readonly Label _descText = Lettering.Sentence("", 32),
        _requiredHeader = Lettering.Plain("", 30, Palette.Mocha).Localized(Required),
        _requiredText = Lettering.Plain("", 32).Centred();
    readonly Image _background = new() { TakesPointers = false };
    readonly QuestGiverView _characterImage = new(74);
    readonly BlockButton _showButton;
    readonly SimpleList _requiredList = new() { prefab = () => new NeedRequirement(150), With = [new Row { Gap = 24, Align = new(.5f) }] };

    public UnlockTalesScreen()
    {
        _popup.Closing = Close;
        _showButton = new BlockButton(Tone.Sky, radius: 28) { FontSize = 40, Clicked = ShowClick }.Localized(GlobalKeys.Show);
        var frame = new Panel
        {
            With = [new ShapeImage { Shape = new PlateShape(Palette.White, 26), TakesPointers = false }, new Mask()],
            Children = [_background.At(0, 0, PictureWidth, PictureHeight)]
        };
        _popup.Content.Add(
            frame.At(36, 96, PictureWidth, PictureHeight),
            _characterImage.Around(92, 520),
            _descText.At(556, 90, 510, 150),
            _requiredHeader.At(556, 258, 510, 40),
            _requiredList.At(556, 306, 510, 170),
            _requiredText.At(556, 300, 510, 120),
            _showButton.Around(811, 500, 300, 96));
        Children = [_popup];
    }

    public async Task Setup(TaleData data)
    {
        _popup.Board.Localized(data.caption);
        _descText.Localized(data.lockDesc);
        ShowRequirements(data);
        _characterImage.Show(data.lockCharacter);
        if (!data.lockImage.IsNull())
            _background.Show(await App.Assets.LoadAsync<Sprite>(data.lockImage.guid));
    }

    void ShowRequirements(TaleData tale)
    {
        var missing = tale.GetRequirement();
        bool isHarbour = tale.orTutorial == TutorialId.Cargoport && missing?.type is Requirement.Type.LevelOrTutorial or Requirement.Type.Tutorial;
        _showButton.Object.Active = isHarbour && GameScenePlayerCity.Get()?.GetSlot<PortEntityBehaviour>() is { District.Unlocked: true };
        if (missing?.type is Requirement.Type.LevelOrTutorial or Requirement.Type.Tutorial)
            ShowRequiredText(isHarbour ? LockCargoportTutorial : LockTutorial);
        else if (missing?.GetRequirementByType(Requirement.Type.Tale) is null)
            ShowRequiredList(missing);
        else if (missing.GetRequirementByType(Requirement.Type.Level) is { } level)
            ShowRequiredList([level]);
        else
            ShowRequiredText(LockTale[tale.requiredTale!.caption]);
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
