// For what nothing shades.
in vec3 vLit;
out vec4 oColour;
void main() { oColour = vec4(vLit, 1.0); }
