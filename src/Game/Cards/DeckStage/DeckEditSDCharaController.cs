using System.Collections;
using Lanelight.Content;
using static Lanelight.Cards.DeckEditSDChara;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>The stage of the deck editor. Each of its five places gets a figure when it is first needed, and keeps it.</summary>
public sealed class DeckEditSDCharaController : Component
{
    /// <summary>From left to right, like <see cref="DeckUtility.StageOrder"/>.</summary>
    public enum StandPosition { Left2, Left1, Center, Right1, Right2 }

    const float LOAD_TIMEOUT = 20;
    const float FigureScale = 0.82f;

    readonly Dictionary<DeckMemberType, DeckEditSDChara> sdCharacters = [];

    /// <summary>Has a child for each <see cref="StandPosition"/>, under its name.</summary>
    public required SceneObject StandPositionParent { get; init; }

    /// <summary>The stage with its floor at its object's place; the leader stands a little in front.</summary>
    public static DeckEditSDCharaController Template(float step)
    {
        var stands = Group("Stands", [.. Enum.GetValues<StandPosition>().Select(stand =>
            Group(stand.ToString()).At(step * (stand - StandPosition.Center), 7 * Math.Abs(stand - StandPosition.Center) - 12))]);
        var floor = Group("Floor").At(0, 105).Add(new Image())
            .Add(new UITextureLoader { onStartLoadAsset = new(AssetBundleNames.CommonBgBundleName, "deckStage"), ShowIndicator = false });
        return Group("Stage", floor, stands).Put(new DeckEditSDCharaController { StandPositionParent = stands });
    }

    public void LoadCharacter(uint situationId, DeckMemberType memberType, Action<DeckEditSDChara>? onClickedCharaCallback)
    {
        if (!sdCharacters.TryGetValue(memberType, out var character))
            sdCharacters[memberType] = character = WidgetUtil
                .InstantiateTemplate(DeckEditSDChara.Template, Object, $"SDChara_{memberType}").Sized(FigureScale).Get<DeckEditSDChara>()!;
        var stand = StandPositionParent.Child(((StandPosition)DeckUtility.StageOrder.IndexOf(memberType)).ToString())!;
        character.HideSDCharacter();
        character.Load(situationId, memberType, StandPositionParent.Position + stand.Position, onClickedCharaCallback);
    }

    /// <summary>Also for their pictures. Gives up after twenty seconds.</summary>
    public IEnumerator WaitAllLoadCompleted()
    {
        bool IsLoading() => sdCharacters.Values.Any(static character =>
            character.CurrentObjectStatus < ObjectStatus.Ready || !character.BodySprite.HasPictures);
        for (var waited = 0f; IsLoading(); waited += Time.Delta)
        {
            if (waited >= LOAD_TIMEOUT)
            {
                Log.Error("[DeckEditSDCharaController]waitAllLoadCompleted Timeout.");
                yield break;
            }
            yield return null;
        }
    }

    public DeckEditSDChara? GetSDCharacter(DeckMemberType memberType) => sdCharacters.GetValueOrDefault(memberType);

    public bool checkSameCharacterExistDeck(uint characterId) =>
        sdCharacters.Values.Any(character => character.CharacterId == characterId);

    /// <summary>A figure whose costume is still on its way stays hidden: it would show the member who stood there before.</summary>
    public void ShowCharacters()
    {
        foreach (var character in sdCharacters.Values)
            if (character is { CharacterState: SDCharacterStateType.Exist, CurrentObjectStatus: ObjectStatus.Ready })
                character.ShowSDCharacter();
    }

    public void SetupSDCharacterToEmpty(DeckMemberType memberType) => GetSDCharacter(memberType)?.SetupSDCharacterToEmpty();

    public void PlayAnimationAllSDCharacter(string animationName)
    {
        foreach (var character in sdCharacters.Values)
            character.PlayAnimation(animationName);
    }

    public void SetEnableSDCharacterButton(bool isEnabled)
    {
        foreach (var character in sdCharacters.Values)
            character.SetEnableSDCharacterButton(isEnabled);
    }

    public void DestorySDCharacters()
    {
        foreach (var character in sdCharacters.Values)
            character.Object.Destroy();
        sdCharacters.Clear();
    }
}
