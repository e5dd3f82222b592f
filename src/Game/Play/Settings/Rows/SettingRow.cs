namespace Lanelight.Play;

/// <summary>One setting with its controls. A row changes its value at once and saves nothing: its dialog does.</summary>
public abstract class SettingRow : Component
{
    /// <summary>Where the controls of the first column begin, and how wide they are.</summary>
    protected const float ControlsStart = 124, ControlsWidth = 236;

    protected static RhythmGameStartData Start => RhythmGameStartData.Instance;

    /// <summary>Builds the row's object, which reaches from its place to the right.</summary>
    public SceneObject Build() => Group(GetType().Name, Parts()).Add(this);

    /// <summary>Shows the present value.</summary>
    public abstract void Init();

    protected abstract SceneObject[] Parts();

    protected static Label Caption(Phrase text, float width) => Label("Caption", Type.Strong, text.Text).ToTheRight().Within(width - 10);
}
