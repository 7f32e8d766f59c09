using Corvane.Gui.World;

namespace Corvane.Gui.Services;

/// <summary>Shows which of two towns is kept and which one is lost. The result is true if the player confirms this by typing a word.</summary>
public sealed class SocialConfirmScreen : PopupScreen, IScreenSetup<SocialConfirmScreen.Data>
{
    static readonly Lkey Header = "Move to this town?";
    static readonly Lkey<LString> Desc = "The town you are in can't be opened again. To move, type [0].";
    static readonly Lkey HeaderCurrent = "Stay in this town?";
    static readonly Lkey<LString> DescCurrent = "The account will no longer open the other town. To stay, type [0].";
    static readonly Lkey Stays = "Stays";
    static readonly Lkey WillBeLost = "Will be lost";
    static readonly Lkey<int> Keep = "Keep level [0]";

    readonly TownSkyline _kept = new(520, 270), _lost = new(520, 270);
    readonly Label _desc = Lettering.Sentence("", 32).Centred();

    public SocialConfirmScreen() : base(title: null, 1160, 830)
    {
        OkButton.Clicked = OnClickOk;
        Input.Changed = _ => ShowOk();
        Input.Submitted = _ => OnClickOk();
        var kept = CreateTown(_kept, Badge.Check(40), Stays, Tone.Leaf.Ink);
        var lost = CreateTown(_lost, Badge.Sign("delete", Tone.Berry, 40), WillBeLost, Tone.Berry.Lip);
        var towns = new Row { Gap = 32, Children = [kept, lost] };
        var question = new Column { Gap = 2, Align = new(.5f), Children = [towns, _desc.Sized(800, 84)] };
        var back = new BlockButton(Tone.Milk, radius: 28) { FontSize = 40, Clicked = Close }.Localized(GlobalKeys.Back);
        Content.Add(
            new Column { Gap = 15, Align = new(.5f), Children = [question, Input.Sized(520, 88)] }.In(Anchor.Top, new(0, 76, 0, 0)),
            new Row { Gap = 72, Children = [back.Sized(400, 112), OkButton.Sized(400, 112)] }.In(Anchor.Bottom, new(0, 0, 0, 24)));
    }

    public TextField Input { get; } = new("", fontSize: 42) { MaxLength = 40 };

    /// <summary>Confirms the choice if the player has typed the right word. Otherwise, a click shows this word.</summary>
    public BlockButton OkButton { get; } = new(Tone.Off, radius: 28) { FontSize = 40 };

    /// <summary>The word that the player must type, in capital letters. It is the same in all languages.</summary>
    static string Word => GlobalConfigs.Instance.socialConfirm.ToUpperInvariant();

    bool HasTypedWord => Input.Text.Trim().Equals(Word, StringComparison.InvariantCultureIgnoreCase);

    public Task Setup(Data data)
    {
        Popup.Board.Localized(data.staysHere ? HeaderCurrent : Header);
        var desc = data.staysHere ? DescCurrent : Desc;
        _desc.Localized(desc[(LString)Word]);
        _kept.Show(data.keptLevel);
        _lost.Show(data.lostLevel, isGone: true);
        OkButton.Localized(Keep[data.keptLevel]);
        Input.Text = "";
        ShowOk();
        return Task.CompletedTask;
    }

    /// <summary>Creates the picture of a town, with a sign on its lower edge and what happens to the town below it.</summary>
    static Column CreateTown(TownSkyline town, UIComponent sign, Lkey fate, Color color)
    {
        var picture = new Panel { Rect = { Size = town.Rect.Size }, Children = [town, sign.On(Anchor.Bottom)] };
        var words = Lettering.Plain("", 38, color).Localized(fate).Sized(height: 50);
        // The lower half of the sign covers most of the gap.
        return new() { Gap = sign.Rect.Size.Y / 2 + 3, Align = new(.5f, 1), Children = [picture, words] };
    }

    void ShowOk() => OkButton.Tone = HasTypedWord ? Tone.Leaf : Tone.Off;

    void OnClickOk()
    {
        // Unlike clicks, the Enter key also works while the screen is locked.
        if (Locked)
            return;
        if (HasTypedWord)
            CloseWithResult(true);
        else
            SimpleBubble.ShowBubble(Input.Rect, (LString)Word, position: default, duration: 1);
    }

    /// <param name="staysHere">Whether the player keeps the town that is loaded now, and not the other one.</param>
    /// <param name="keptLevel">The player's level in the town that is kept. <paramref name="lostLevel"/> is the one in the other town.</param>
    public sealed record Data(bool staysHere, int keptLevel, int lostLevel);
}
