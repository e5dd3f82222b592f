namespace System.Runtime.CompilerServices;

/// <summary>Lets records compile for the compiler's own platform.</summary>
static class IsExternalInit;
