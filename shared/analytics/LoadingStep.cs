namespace Corvane;

/// <summary>The steps of the game's start, as reported to analytics. The analytics service depends on the names and values.</summary>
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
