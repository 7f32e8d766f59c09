using Corvane.Kit;
using Corvane.Network;

namespace Corvane.Gui.Network;

/// <summary>The servers no longer know this version. The player gets a newer one, or leaves.</summary>
public sealed class ForceUpdatePopup : CriticalPopup
{
    static readonly Lkey Header = "Time for an update";
    static readonly Lkey Message = "A new version of the game is out. Please get it to play on.";
    static readonly Lkey GetIt = "Update";

    readonly BlockButton _updateButton;
    readonly Image _pers;

    public ForceUpdatePopup() : this(NewCat(), new BlockButton(Tone.Leaf))
    {
    }

    ForceUpdatePopup(Image pers, BlockButton updateButton) : base(pers, updateButton) => (_pers, _updateButton) = (pers, updateButton);

    protected override Task ShowInternal()
    {
        SetTexts(Header, Message);
        _updateButton.Localized(GetIt);
        return ShowCat(_pers);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterInteraction(_updateButton.Rect, AppInformation.OpenApplicationPage);
    }
}
