in vec3 vSky;
out vec4 oColour;
void main() { oColour = vec4(vSky, 1.0); }
