using Corvane.Network;

namespace Corvane.Gui.Network;

/// <summary>Tells the player that the servers no longer support this version of the game.</summary>
public sealed class ForceUpdatePopup : CriticalPopup
{
    static readonly Lkey Header = "Time for an update";
    static readonly Lkey Message = "A new version of the game is out. Please install it to keep playing.";
    static readonly Lkey GetIt = "Update";

    public ForceUpdatePopup() : base(hasCat: true) => AddButtons((updateButton, AppInformation.OpenApplicationPage));

    public BlockButton updateButton { get; } = new(Tone.Leaf);

    protected override Task ShowInternal()
    {
        SetTexts(Header, Message);
        updateButton.Object.Active = AppInformation.HasApplicationPage;
        updateButton.Localized(GetIt);
        return base.ShowInternal();
    }
}
