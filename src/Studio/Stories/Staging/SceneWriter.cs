/*
 * Writes a scene as two kinds of entries: a list of snippets in playing order, and for each kind
 * of step a list of payloads that the snippets point into by index. Director calls one method for
 * each step, and the order of the calls is the order of play. CloseWindow and Need add no step;
 * they change the last talk and the list of models.
 */
using Lanelight.Protocol;
using static Lanelight.Protocol.ScenarioSnippet;
using static Lanelight.Protocol.ScenarioSnippetSpecialEffect;

namespace Lanelight.Studio.Stories;

/// <summary>Appends steps and their payloads to a scene. A step waits for those before it, unless it is added "together".</summary>
sealed class SceneWriter(ScenarioSceneData scene)
{
    public void Talk(ScenarioSnippetTalk talk) => Add(ActionType.Talk, scene.talkData, talk);

    public void Layout(ScenarioSnippetCharacterLayout layout, bool together) =>
        Add(ActionType.CharacerLayout, scene.layoutData, layout, together);

    /// <summary>
    /// Motions share the list of layouts, and so its numbering: a motion after two layouts has
    /// index 2.
    /// </summary>
    public void Motion(int characterId, string motion) =>
        Add(ActionType.CharacterMotion, scene.layoutData, new() { characterId = characterId, motionName = motion });

    public void Effect(EffectType type, float seconds = 0, string text = "", string picture = "") => Add(
        ActionType.SpecialEffect,
        scene.specialEffectData,
        new() { effectType = type, duration = seconds, stringVal = text, stringValSub = picture });

    public void Sound(string music, string sound) => Add(ActionType.Sound, scene.soundData, new() { bgm = music, se = sound, volume = 1 });

    public void Choice(string[] answers) => Add(ActionType.Selectable, scene.selectableData, new() { itemTitle = answers });

    /// <summary>
    /// A wait has no payload, so it bypasses Add and carries its length in the snippet itself.
    /// </summary>
    public void Wait(float seconds) => scene.snippets.Add(new() { progressType = ProgressType.WaitFinished, delay = seconds });

    public void AskName() => scene.snippets.Add(new() { actionType = ActionType.InputName, progressType = ProgressType.WaitFinished });

    /// <summary>Lets the talk window close after the last page so far.</summary>
    public void CloseWindow() => scene.talkData.LastOrDefault()?.whenFinishCloseWindow = true;

    /// <summary>Lists a model for loading, once.</summary>
    public void Need(int characterId, string costume)
    {
        // The costume alone is enough to compare, as its key begins with the character's id.
        if (!scene.appearCharacters.Any(model => model.costumeType == costume))
            scene.appearCharacters = [.. scene.appearCharacters, new(characterId, costume)];
    }

    void Add<T>(ActionType kind, List<T> payloads, T payload, bool together = false)
    {
        var progress = together ? ProgressType.Now : ProgressType.WaitFinished;
        // The index is read before the payload goes in: with four payloads in the list it is 4,
        // exactly where the next line puts the new one.
        scene.snippets.Add(new() { actionType = kind, progressType = progress, referenceIndex = payloads.Count });
        payloads.Add(payload);
    }
}
