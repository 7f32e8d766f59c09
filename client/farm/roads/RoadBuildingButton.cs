using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Kit;

namespace Corvane.Gui.Farm;

/// <summary>Lets the player lay roads.</summary>
public sealed class RoadBuildingButton : UIComponent
{
    static readonly Lkey Roads = "Roads";

    public RoadBuildingButton()
    {
        var button = new MenuButton(Tone.Sky, "hammer", "", 112) { Clicked = () => MainScreen.Instance!.EditRoadEntity().Forget() }.Localized(Roads);
        Rect.Size = button.Rect.Size;
        Children = [button];
    }
}
