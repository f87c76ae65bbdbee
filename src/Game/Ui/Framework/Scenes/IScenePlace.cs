namespace Kav.Ui.Framework;

/// <summary>A scene's entry record that names a stage or a scanner, by which the loading picture and the music are chosen.</summary>
public interface IScenePlace
{
    /// <summary>The id of the place; 0 if the record is not meant for that type of scene.</summary>
    int PlaceIn(SceneType scene);
}
