namespace Lanelight.Frame;

/// <summary>Connects those who want to hear of gestures with what is touched.</summary>
public static class GestureTriggerUtility
{
    public static void AddGestureTriggerReceiver(GestureTrigger trigger, GestureKind gestureEvent, Action<Gesture> method) =>
        trigger.On(gestureEvent, method);

    /// <summary>Lets a touchable part of a cell scroll the list, with fingers and the wheel.</summary>
    public static void RegisterScrollViewGestureTriggerCallback(VaskScrollView scrollView, GestureTrigger trigger)
    {
        AddGestureTriggerReceiver(trigger, GestureKind.TouchStart, scrollView.OnTouchStartList);
        AddGestureTriggerReceiver(trigger, GestureKind.TouchUp, scrollView.OnTouchUpList);
        AddGestureTriggerReceiver(trigger, GestureKind.Drag, scrollView.OnDragList);
        AddGestureTriggerReceiver(trigger, GestureKind.DragEnd, scrollView.OnDragEndList);
        AddGestureTriggerReceiver(trigger, GestureKind.DragStart, scrollView.OnDragStart);
        trigger.Object.Add(new WheelToScroll { View = scrollView });
    }
}
