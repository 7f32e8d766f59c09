using Corvane.Kit;
using Corvane.Network;

namespace Corvane.Gui.Network;

/// <summary>The servers no longer know this version. The player gets a newer one, or leaves.</summary>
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

    /// <summary>Leads to where the new version is.</summary>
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
