using Corvane.Network;

namespace Corvane.Gui.Network;

/// <summary>Tells the player that the servers no longer support this version of the game. The popup can't be closed.</summary>
public sealed class ForceUpdatePopup : CriticalPopup
{
    static readonly Lkey Header = "Time for an update";
    static readonly Lkey Message = "A new version of the game is out. Please install it to keep playing.";
    static readonly Lkey GetIt = "Update";

    public ForceUpdatePopup() : base(hasCat: true)
    {
        SetTexts(Header, Message);
        updateButton.Object.Active = AppInformation.HasApplicationPage;
        AddButtons((updateButton, AppInformation.OpenApplicationPage));
    }

    public BlockButton updateButton { get; } = new BlockButton(Tone.Leaf).Localized(GetIt);
}
