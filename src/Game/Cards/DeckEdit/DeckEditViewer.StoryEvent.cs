/*
 * LoadStoryEventPointBanner is the entry and may be called again whenever the deck changes: it
 * keeps the banner while the event stays the same, and restarts the glows. Glow waits until the
 * thumbnails have loaded and then starts the effects at the banner's own animation time.
 * StopStoryEventEffect takes glows and banner away.
 */
using System.Collections;
using Lanelight.Events;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>While a story event is open: its banner beside the stage, and glows on the cards that earn more points, all in step.</summary>
partial class DeckEditViewer
{
    EventPointBanner? eventPointBanner;
    uint currentEventId;
    Routine? glowing;

    /// <summary>Shows or refreshes banner and glows for the deck that shows now.</summary>
    public void LoadStoryEventPointBanner()
    {
        var open = EventUtility.GetEvent(MasterEvent.EventType.story, EventUtility.EventState.Open);
        // With no open event the left side is null, which differs from any id, so the old banner
        // goes here before the return below.
        if (open?.eventId != currentEventId)
            StopStoryEventEffect();
        if (open == null)
            return;
        currentEventId = open.eventId;
        eventPointBanner ??= EventPointBanner.InstantiateObject(EventPointBannerContainer, open);
        StopGlows();
        glowing = StartRoutine(Glow(eventPointBanner));
    }

    public void StopStoryEventEffect()
    {
        StopGlows();
        eventPointBanner?.Object.Destroy();
        eventPointBanner = null;
    }

    IEnumerator Glow(EventPointBanner banner)
    {
        var thumbnails = MemberThumbnailController.MemberThumbnailArray;
        while (thumbnails.Any(thumbnail => thumbnail.LoadingContainer!.Active))
            yield return null;

        var time = banner.AnimationNormalizedTime;
        // At 0 the banner is started together with the glows; at 0.4, say, it is left running and
        // the glows join at 0.4.
        if (time == 0)
            banner.Play(0);
        foreach (var thumbnail in thumbnails.Where(thumbnail => thumbnail.SituationId != 0))
        {
            if (EventUtility.IsEventEffectCharacter(currentEventId, thumbnail.CharacterId))
                thumbnail.PlayStoryEventCharaEffect(time);
            if (EventUtility.IsEventEffectAttribute(currentEventId, thumbnail.SituationId))
                thumbnail.PlayStoryEventAttributeEffect(time);
        }
    }

    void StopGlows()
    {
        glowing?.Stop();
        foreach (var thumbnail in MemberThumbnailController.MemberThumbnailArray)
        {
            thumbnail.StopStoryEventCharaEffect();
            thumbnail.StopStoryEventAttributeEffect();
        }
    }
}
