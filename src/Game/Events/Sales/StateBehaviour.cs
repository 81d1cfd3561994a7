namespace Quillfen;

/// <summary>Things that are in one state at a time and change when they are asked to.</summary>
public static class StateBehaviour
{
    public abstract class State
    {
        public abstract void Start();

        public abstract void Refresh();

        public abstract void End();
    }

    public class StateableConfig
    {
        public State? currentState { get; private set; }

        public virtual void Refresh() => currentState?.Refresh();

        public State? GetCurrentState() => currentState;

        public void SetState(State newState)
        {
            currentState?.End();
            currentState = newState;
            newState.Start();
        }
    }
}
