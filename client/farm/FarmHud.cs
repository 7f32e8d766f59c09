using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;

namespace Corvane.Farm;

/// <summary>Gives access to the farm's buttons and tools on the main screen.</summary>
public static class FarmHud
{
    extension(MainScreen main)
    {
        public ShopButton ShopButton => main.Part<ShopButton>();

        public RoadBuildingButton RoadBuildingButton => main.Part<RoadBuildingButton>();

        public EditEntityTool EditTool => main.Part<EditEntityTool>();

        public EditRoadEntityTool EditRoadTool => main.Part<EditRoadEntityTool>();

        /// <summary>The tooltip that tells the player where to find stored decorations.</summary>
        public MessageTooltip decorWarningTooltip => main.Part<MessageTooltip>();

        /// <summary>Lets the player choose a new position for an entity. Meanwhile, the tool's buttons replace the usual ones on the main screen.</summary>
        public Task<EntityPositionUpdate?> EditEntity(PlayerEntityBehaviour entity, EditEntityTool.Data data) =>
            main.During(MainScreen.StateType.Editing, main.EditTool.StartEditing(entity, data));

        /// <summary>Lets the player build and remove roads. Completes when the player is done.</summary>
        public Task EditRoadEntity() => main.During(MainScreen.StateType.RoadBuilding, main.EditRoadTool.StartEditing(null, default));
    }
}
