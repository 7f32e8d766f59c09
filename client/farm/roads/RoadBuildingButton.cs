using Corvane.Farm;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Farm;

/// <summary>The button on the main screen with which the player starts to build roads.</summary>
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
