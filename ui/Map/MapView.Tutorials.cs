using static MorvellanUI.TutorialState;

namespace MorvellanUI;

partial class MapView
{
    readonly Node fogTutorialFocus = new() { Pivot = Vec2.Zero };

    TutorialFlow tutorialFlow_Move =>
        field ??= AddFlow("mapMoveTutorial", Click("Tutorial/#Map_Move", SetFocus_SelectableTile));

    TutorialFlow tutorialFlow_Elite =>
        field ??= AddFlow(
            "mapEliteTutorial",
            Explain("Tutorial/#Map_Elite", SetFocus_EliteTile),
            new()
            {
                onPlay = state =>
                {
                    SetFocus_Tile(state, LastTile(TileFace.Elite), World.Map.EliteRange);
                    state.term = IsOnElite ? "Tutorial/#Map_EliteHere" : "Tutorial/#Map_EliteReach";
                },
                focusDelta = (270, 220),
            }
        );

    TutorialFlow tutorialFlow_Map =>
        field ??= AddFlow(
            "mapTutorial",
            Explain("Tutorial/#Map_Boss", SetFocus_BossTile),
            Explain("Tutorial/#Map_Tiles", SetFocus_Note),
            Explain("Tutorial/#Map_Mist", SetFocus_Fog),
            Explain("Tutorial/#Map_Lake", state => SetFocus_Tile(state, LastTile(TileFace.Lake)))
        );

    /// <summary>Adds a flow whose steps show the whole map and hold it still.</summary>
    TutorialFlow AddFlow(string name, params TutorialState[] states)
    {
        foreach (var state in states)
        {
            state.speakerPos = ESpeakerPos.Top;
            state.onPlay += _ => (Camera.Zoom, Camera.ScrollEnabled) = (1, false);
            state.onStop += _ => Camera.ScrollEnabled = true;
        }
        return TutorialFlow.AddTo(this, name, states);
    }

    /// <summary>
    /// Lights a tile, or all within a range of it, in their own shape: a rectangle would cut through
    /// what stands on their neighbours.
    /// </summary>
    void SetFocus_Tile(TutorialState state, MapTile? tile, int range = 0)
    {
        state.focus = tile;
        if (tile != null)
            state.focusShape = () => World.OutlineAround(tile, range);
    }

    void SetFocus_SelectableTile(TutorialState state)
    {
        SetFocus_Tile(state, World.Tiles.FirstOrDefault(static tile => tile.TileData.Selectable));
        state.handOffset = (24, 30);
    }

    bool IsOnElite => World.Curr.Face == TileFace.Elite;

    void SetFocus_EliteTile(TutorialState state) => SetFocus_Tile(state, LastTile(TileFace.Elite));

    void SetFocus_BossTile(TutorialState state) =>
        (state.focus, state.focusOffset, state.focusDelta) = (
            World.GetTile(World.Map.Final),
            (0, -80),
            (150, 170)
        );

    void SetFocus_Note(TutorialState state) =>
        (state.focus, state.speakerPos) = (notePaper, ESpeakerPos.Low);

    void SetFocus_Fog(TutorialState state)
    {
        fogTutorialFocus.At = (0, World.FogLine);
        fogTutorialFocus.Size = (Scenery.Width, Scenery.Height - World.FogLine);
        (state.focus, state.speakerPos) = (fogTutorialFocus, ESpeakerPos.Low);
    }

    MapTile? LastTile(TileFace face) => World.Tiles.LastOrDefault(tile => tile.Face == face);
}
