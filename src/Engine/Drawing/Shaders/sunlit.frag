// For what nothing shades.
in vec3 vLit;
out vec4 oColour;
uniform float uAlpha;
void main() { oColour = vec4(vLit, uAlpha); }
