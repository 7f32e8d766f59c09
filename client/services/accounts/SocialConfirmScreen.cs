using Corvane.Gui.World;
using Corvane.Kit;

namespace Corvane.Gui.Services;

/// <summary>Shows which of two towns is kept and which one is lost. The player must type a word to confirm this. The result is then true.</summary>
public sealed class SocialConfirmScreen : UIScreen<bool>, IScreenSetup<SocialConfirmScreen.Data>
{
    static readonly Lkey Header = "Move to this town?";
    static readonly Lkey Desc = "The town you are in can't be opened again. To move, type CONFIRM.";
    static readonly Lkey HeaderCurrent = "Stay in this town?";
    static readonly Lkey DescCurrent = "The account will no longer open the other town. To stay, type CONFIRM.";
    static readonly Lkey Stays = "Stays";
    static readonly Lkey WillBeLost = "Will be lost";
    static readonly Lkey<int> Keep = "Keep level [0]";

    const float Width = 1160, Height = 830, Inner = Width - 28;

    readonly Popup _popup = new("", Width, Height);
    readonly TownSkyline _kept = new(520, 270), _lost = new(520, 270);
    readonly Label _desc = Lettering.Sentence("", 32).Centred();

    public SocialConfirmScreen()
    {
        _popup.Closing = Close;
        OkButton.Clicked = OnClickOk;
        Input.Changed = _ => ShowOk();
        Input.Submitted = _ => OnClickOk();
        _popup.Content.Add(
            _kept.At(30, 76),
            _lost.At(Inner - 550, 76),
            Badge.Check(40).Around(290, 346),
            Badge.Sign("delete", Tone.Berry, 40).Around(Inner - 290, 346),
            Lettering.Plain("", 38, Tone.Leaf.Ink).Localized(Stays).Around(290, 414),
            Lettering.Plain("", 38, Tone.Berry.Lip).Localized(WillBeLost).Around(Inner - 290, 414),
            _desc.Around(Inner / 2, 483, 800, 84),
            Input.Around(Inner / 2, 584, 520, 88),
            new BlockButton(Tone.Milk, radius: 28) { FontSize = 40, Clicked = Close }.Localized(GlobalKeys.Back).At(130, 654, 400, 112),
            OkButton.At(Inner - 530, 654, 400, 112));
        Children = [_popup];
    }

    public TextField Input { get; } = new("", fontSize: 42) { MaxLength = 40 };

    /// <summary>Confirms the choice if the player has typed the word that the screen asks for. Otherwise, a click shows this word.</summary>
    public BlockButton OkButton { get; } = new(Tone.Off, radius: 28) { FontSize = 40 };

    static string Word => GlobalConfigs.Instance.socialConfirm;

    bool IsRight => Input.Text.Trim().Equals(Word, StringComparison.InvariantCultureIgnoreCase);

    public Task Setup(Data data)
    {
        _popup.Board.Localized(data.current ? HeaderCurrent : Header);
        _desc.Localized(data.current ? DescCurrent : Desc);
        _kept.Show(data.keptLevel);
        _lost.Show(data.lostLevel, isGone: true);
        OkButton.Localized(Keep[data.keptLevel]);
        Input.Text = "";
        ShowOk();
        return Task.CompletedTask;
    }

    void ShowOk() => OkButton.Tone = IsRight ? Tone.Leaf : Tone.Off;

    void OnClickOk()
    {
        if (Locked)
            return;
        if (IsRight)
            CloseWithResult(true);
        else
            SimpleBubble.ShowBubble(Input.Rect, (LString)Word.ToUpperInvariant(), default, 1);
    }

    /// <summary>Describes the choice that the player should confirm.</summary>
    /// <param name="current">Whether the player keeps the current town.</param>
    /// <param name="keptLevel">The player's level in the town that is kept.</param>
    /// <param name="lostLevel">The player's level in the town that is lost.</param>
    public sealed record Data(bool current, int keptLevel, int lostLevel);
}
