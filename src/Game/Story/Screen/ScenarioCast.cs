using System.Collections;
using Lanelight.Protocol;

namespace Lanelight.Story;

/// <summary>A scene's actors: their models are loaded one after the other, and enter the tables that the player works with.</summary>
/// <param name="modelKeyOf">The model that an entry is shown with, where it isn't the one that the scene names.</param>
public sealed class ScenarioCast(SceneObject modelLayer, Func<ScenarioCharacterResourceSet, string?> modelKeyOf)
{
    readonly Queue<ScenarioCharacterResourceSet> modelLoadQueue = [];
    int processedCount, firstViewCharacter;

    /// <summary>By character: the actor in the costume that is worn now.</summary>
    public Dictionary<int, EventCharacter> Characters { get; } = [];

    /// <summary>By resource key: an actor for each character and costume.</summary>
    public Dictionary<string, EventCharacter> AllResources { get; } = [];

    /// <summary>Whether the scene can open: the models of its first layout have been dealt with, whether they loaded or not.</summary>
    public bool enablePutWorld => !IsLoading || processedCount >= firstViewCharacter;

    public bool IsLoading => modelLoadQueue.Count > 0;

    /// <summary>The models that are still to be loaded.</summary>
    public IEnumerable<string> ModelKeys => modelLoadQueue.Select(ModelKeyOf);

    public void Enqueue(ScenarioSceneData scene)
    {
        firstViewCharacter = processedCount + modelLoadQueue.Count + scene.firstLayout.Length;
        Array.ForEach(scene.appearCharacters, modelLoadQueue.Enqueue);
    }

    /// <summary>Works the queue off. The bundles must be downloaded; a model that fails is reported and left out.</summary>
    public IEnumerator LoadModels()
    {
        for (; modelLoadQueue.TryPeek(out var set); modelLoadQueue.Dequeue(), processedCount++)
        {
            var key = ResourceKeyOf(set);
            if (AllResources.ContainsKey(key))
                continue;
            var actor = EventCharacter.Template();
            actor.SetUp(set.characterId, key);
            (actor.Object.Name, actor.Model.LoadsGently) = (ModelKeyOf(set), enablePutWorld);
            modelLayer.AddChild(actor.Object.SetLayerBelow(modelLayer.Layer));
            for (var loading = actor.Model.LoadModelFromLocalCache(ModelKeyOf(set)); loading.MoveNext();)
                yield return loading.Current;
            Register(actor);
        }
    }

    /// <summary>Destroys all actors, also one that is half loaded. Their bundles stay open for the next scene.</summary>
    public void Clear()
    {
        foreach (var actor in modelLayer.GetAllBelow<EventCharacter>(withInactive: true).ToList())
            Dismiss(actor);
        modelLoadQueue.Clear();
        Characters.Clear();
        AllResources.Clear();
        processedCount = 0;
    }

    void Register(EventCharacter actor)
    {
        if (!actor.Model.IsLoadSuccess)
        {
            Dismiss(actor);
            return;
        }
        actor.Model.SetOpacity(0);
        Characters.TryAdd(actor.CharacterId, actor);
        AllResources.Add(actor.CostumeType, actor);
    }

    static void Dismiss(EventCharacter actor)
    {
        actor.Destroy(isUnloadAB: false);
        actor.Object.Destroy();
    }

    static string ResourceKeyOf(ScenarioCharacterResourceSet set) =>
        set.costumeType == "" ? set.GetExceptionCostumeKey() : set.GetResourceKey();

    string ModelKeyOf(ScenarioCharacterResourceSet set) => modelKeyOf(set) is { Length: > 0 } key ? key : ResourceKeyOf(set);
}
