namespace Corvane;

/// <summary>What has been done when a start of the game reports it. The statistics know the names and the numbers.</summary>
public enum LoadingStep
{
    loading_start = 0,
    init_plugins = 1,
    load_bundle = 2,
    connected_to_server = 3,
    load_scene = 4,
    load_hud_ui = 5,
    loading_complete = 6,
}
