using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;

namespace Corvane.Farm;

/// <summary>What the farm adds to the main screen.</summary>
public static class FarmHud
{
    extension(MainScreen main)
    {
        public ShopButton ShopButton => main.Part<ShopButton>();

        public RoadBuildingButton RoadBuildingButton => main.Part<RoadBuildingButton>();

        /// <summary>Places and moves what stands on the farm.</summary>
        public EditEntityTool EditTool => main.Part<EditEntityTool>();

        /// <summary>Lays roads on the farm.</summary>
        public EditRoadEntityTool EditRoadTool => main.Part<EditRoadEntityTool>();

        /// <summary>Tells where decorations have gone.</summary>
        public MessageTooltip decorWarningTooltip => main.Part<MessageTooltip>();

        /// <summary>Lets the player choose where something shall stand. Nothing else can be opened meanwhile.</summary>
        /// <returns>Null when they changed their mind.</returns>
        public Task<EntityPositionUpdate?> EditEntity(PlayerEntityBehaviour entity, EditEntityTool.Data data) =>
            main.During(MainScreen.StateType.Editing, main.EditTool.StartEditing(entity, data));

        /// <summary>Lets the player lay roads, or take them away.</summary>
        public Task EditRoadEntity() => main.During(MainScreen.StateType.RoadBuilding, main.EditRoadTool.StartEditing(null, default));
    }
}
