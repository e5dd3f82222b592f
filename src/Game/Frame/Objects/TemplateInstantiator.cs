namespace Lanelight.Frame;

/// <summary>Builds another subsystem's template below its object, once, when the scene is there.</summary>
public sealed class TemplateInstantiator : Component
{
    public enum InstantiateTiming { AtWake, AtStart }

    /// <summary>When to build the template; one for developers never is.</summary>
    public enum InstantiateConditions { Always, DebugMode }

    public InstantiateTiming Timing { get; init; }

    public InstantiateConditions Conditions { get; init; }

    public required Func<SceneObject> Template { get; init; }

    public string ObjectNameOnHierarchy { get; init; } = "instanciate_object";

    /// <summary>The object that the template has built; none until then.</summary>
    public SceneObject? CreatedObject { get; private set; }

    protected override void OnWake() => Build(InstantiateTiming.AtWake);

    protected override void OnStart() => Build(InstantiateTiming.AtStart);

    void Build(InstantiateTiming moment)
    {
        if (Timing == moment && Conditions == InstantiateConditions.Always)
            CreatedObject = WidgetUtil.InstantiateTemplate(Template, Object, ObjectNameOnHierarchy);
    }
}
