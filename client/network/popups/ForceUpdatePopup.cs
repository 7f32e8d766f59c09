using Corvane.Kit;
using Corvane.Network;

namespace Corvane.Gui.Network;

/// <summary>Tells the player that the servers no longer support this version of the game.</summary>
public sealed class ForceUpdatePopup : CriticalPopup
{
    static readonly Lkey Header = "Time for an update";
    static readonly Lkey Message = "A new version of the game is out. Please install it to keep playing.";
    static readonly Lkey GetIt = "Update";

    readonly Image _pers;

    public ForceUpdatePopup() : this(NewCat(), new BlockButton(Tone.Leaf))
    {
    }

    ForceUpdatePopup(Image pers, BlockButton updateButton) : base(pers, updateButton) => (_pers, UpdateButton) = (pers, updateButton);

    /// <summary>Opens the page with the new version.</summary>
    public BlockButton UpdateButton { get; }

    protected override Task ShowInternal()
    {
        SetTexts(Header, Message);
        UpdateButton.Object.Active = AppInformation.HasApplicationPage;
        UpdateButton.Localized(GetIt);
        return ShowCat(_pers);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterInteraction(UpdateButton.Rect, AppInformation.OpenApplicationPage);
    }
}
